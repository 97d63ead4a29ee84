import { beforeEach, expect, it } from "vitest"
import { DEFAULT_OPERATOR_CONFIG } from "@/core/operatorConfig"
import { evaluateLocalAiPolicy } from "./model/policy"
import { useAiWorkLeaseStore, withAiWorkLease } from "./store"

const allowed = { allowed: true } as const
const denied = { allowed: false, reason: "USER_DISABLED" } as const
const chat = { type: "chat", owner: "turn", requestId: "1" }
const install = { operation: "install", owner: "settings", requestId: "2" } as const
const leases = () => useAiWorkLeaseStore.getState()

beforeEach(() => useAiWorkLeaseStore.setState({ active: null, maintenance: null }))

it("never lets an answer and the care of a model run at once", () => {
  leases().acquire(chat, allowed)
  expect(leases().acquire({ ...chat, requestId: "9" }, allowed)).toMatchObject({
    code: "BUSY",
    activeType: "chat",
  })
  expect(leases().acquireMaintenance(install, allowed)).toMatchObject({ code: "AI_BUSY" })
  expect(leases().release("turn", "other")).toBe(false)
  expect(leases().release("turn", "1")).toBe(true)

  leases().acquireMaintenance(install, allowed)
  expect(leases().acquire(chat, allowed)).toMatchObject({ activeType: "model_maintenance" })
  expect(leases().acquireMaintenance(install, allowed)).toMatchObject({
    code: "MAINTENANCE_BUSY",
    activeOperation: "install",
  })
})

it("lets a model be deleted whatever the policy says", () => {
  expect(leases().acquireMaintenance(install, denied)).toMatchObject({ code: "POLICY_DENIED" })
  expect(leases().acquireMaintenance({ ...install, operation: "delete" }, denied).ok).toBe(true)
})

it("frees the slot before a failure reaches the caller", async () => {
  const failing = withAiWorkLease(chat, allowed, () => Promise.reject(new Error("broken")))
  await expect(failing).rejects.toThrow("broken")
  expect(leases().active).toBeNull()
})

it("denies the on-device model until tenant, user and device agree", () => {
  const closed = DEFAULT_OPERATOR_CONFIG.features
  const entry = { ...closed.registry.local_ai!, tenantEnabled: true }
  const open = { registry: { local_ai: entry } }
  const decide = (
    tenantFeatures: Parameters<typeof evaluateLocalAiPolicy>[0]["tenantFeatures"],
    userEnabled: boolean,
    deviceCompatibility: "INCOMPATIBLE" | "NO_VERIFICADO" | null,
  ) => {
    const decision = evaluateLocalAiPolicy({ tenantFeatures, userEnabled, deviceCompatibility })
    return decision.allowed || decision.reason
  }
  expect(decide(closed, true, "NO_VERIFICADO")).toBe("TENANT_DENIED")
  expect(decide(open, false, "NO_VERIFICADO")).toBe("USER_DISABLED")
  expect(decide(open, true, "INCOMPATIBLE")).toBe("DEVICE_INCOMPATIBLE")
  expect(decide(open, true, null)).toBe("DEVICE_INCOMPATIBLE")
  expect(decide(open, true, "NO_VERIFICADO")).toBe(true)
})
