import { create } from "zustand"
import type { LocalAiPolicyDecision } from "./model/policy"

/** One piece of AI work, such as an answer or the loading of a model. */
export interface AiWorkLease {
  type: string
  owner: string
  requestId: string
  /** Only where the work can be interrupted; it gives the lease back itself when it ends. */
  cancel?: () => Promise<void>
}

export interface ModelMaintenanceLease {
  operation: "install" | "change" | "delete"
  owner: string
  requestId: string
}

type Denied = {
  ok: false
  code: "POLICY_DENIED"
  reason: Extract<LocalAiPolicyDecision, { allowed: false }>["reason"]
}
type WorkRefusal = { ok: false; code: "BUSY"; activeType: string } | Denied
type MaintenanceRefusal =
  | { ok: false; code: "AI_BUSY"; activeType: string }
  | {
      ok: false
      code: "MAINTENANCE_BUSY"
      activeOperation: ModelMaintenanceLease["operation"]
    }
  | Denied

interface AiWorkLeaseState {
  active: AiWorkLease | null
  maintenance: ModelMaintenanceLease | null
  acquire(
    lease: AiWorkLease,
    policy: LocalAiPolicyDecision,
  ): { ok: true; lease: AiWorkLease } | WorkRefusal
  release(owner: string, requestId: string): boolean
  cancelActive(): Promise<boolean>
  acquireMaintenance(
    lease: ModelMaintenanceLease,
    policy: LocalAiPolicyDecision,
  ): { ok: true; lease: ModelMaintenanceLease } | MaintenanceRefusal
  releaseMaintenance(owner: string, requestId: string): boolean
}

const isHeldBy = (
  lease: { owner: string; requestId: string } | null,
  owner: string,
  requestId: string,
) => lease?.owner === owner && lease.requestId === requestId

/** AI work and the care of its models exclude each other; each has one slot on this device. */
export const useAiWorkLeaseStore = create<AiWorkLeaseState>()((set, get) => ({
  active: null,
  maintenance: null,
  acquire(lease, policy) {
    const { active, maintenance } = get()
    if (maintenance) return { ok: false, code: "BUSY", activeType: "model_maintenance" }
    if (active) return { ok: false, code: "BUSY", activeType: active.type }
    if (!policy.allowed) return { ok: false, code: "POLICY_DENIED", reason: policy.reason }
    const held = Object.freeze({ ...lease })
    set({ active: held })
    return { ok: true, lease: held }
  },
  release(owner, requestId) {
    if (!isHeldBy(get().active, owner, requestId)) return false
    set({ active: null })
    return true
  },
  async cancelActive() {
    const cancel = get().active?.cancel
    await cancel?.()
    return cancel !== undefined
  },
  acquireMaintenance(lease, policy) {
    const { active, maintenance } = get()
    if (active) return { ok: false, code: "AI_BUSY", activeType: active.type }
    if (maintenance) {
      return { ok: false, code: "MAINTENANCE_BUSY", activeOperation: maintenance.operation }
    }
    // Room on the device can be won back whatever the policy says.
    if (lease.operation !== "delete" && !policy.allowed) {
      return { ok: false, code: "POLICY_DENIED", reason: policy.reason }
    }
    const held = Object.freeze({ ...lease })
    set({ maintenance: held })
    return { ok: true, lease: held }
  },
  releaseMaintenance(owner, requestId) {
    if (!isHeldBy(get().maintenance, owner, requestId)) return false
    set({ maintenance: null })
    return true
  },
}))

let requests = 0

export function makeAiRequestId(prefix: string): string {
  requests += 1
  return `${prefix}-${Date.now()}-${requests}`
}

/** A refusal is an answer; a failure of the task itself is thrown, after the lease is free again. */
export async function withAiWorkLease<Value>(
  wanted: AiWorkLease,
  policy: LocalAiPolicyDecision,
  task: () => Promise<Value>,
): Promise<{ ok: true; lease: AiWorkLease; value: Value } | WorkRefusal> {
  const { acquire, release } = useAiWorkLeaseStore.getState()
  const answer = acquire(wanted, policy)
  if (!answer.ok) return answer
  try {
    return { ...answer, value: await task() }
  } finally {
    release(wanted.owner, wanted.requestId)
  }
}
