import { expect, it } from "vitest"
import type { RequirementFailure } from "./model/compatibility"
import type { DeviceRequirements } from "./model/variants"
import { type ModelsInPlace, runDevicePreflight } from "./preflight"

interface Phone {
  deviceModel?: string
  availMemBytes?: string
  failures?: string[]
}

async function check(phone: Phone, inPlace?: ModelsInPlace) {
  const asked: DeviceRequirements[] = []
  const { deviceModel = "Other 5", availMemBytes = "0", failures = [] } = phone
  const map = await runDevicePreflight(inPlace, async (requirements) => {
    asked.push(requirements)
    return {
      snapshot: { deviceModel, availMemBytes, usableSpaceBytes: "9", supportedAbis: "arm64,,x86" },
      failures: failures.map((requirement) => ({ requirement, required: "2", actual: "1" })),
    }
  })
  const verdicts = [...map.values()].map(({ compatibility }) =>
    compatibility.state === "INCOMPATIBLE"
      ? compatibility.failures.map(({ requirement }: RequirementFailure) => requirement).join()
      : compatibility.state,
  )
  return { map, verdicts, asked }
}

it("tells a measured phone from an unknown one, and lets none run the disabled model", async () => {
  const measured = await check({ deviceModel: " sm-a528b" })
  expect(measured.verdicts).toEqual([
    "COMPATIBLE",
    "COMPATIBLE",
    "variant_disabled,measured_incompatible",
  ])
  expect(measured.map.get("ligera")?.snapshot?.supportedAbis).toEqual(["arm64", "x86"])
  for (const deviceModel of ["Other 5", "SM-A528B\u00a0é"]) {
    const { verdicts } = await check({ deviceModel })
    expect(verdicts).toEqual(["NO_VERIFICADO", "NO_VERIFICADO", "variant_disabled"])
  }
  expect(measured.asked[1]).toEqual({
    minSdk: "24",
    runtimeAbis: "arm64-v8a",
    minAvailMemBytes: "2882439424",
    minFreeSpaceBytes: "2564878848",
  })
})

it("doesn't refuse a model for the room that it takes itself", async () => {
  const loaded = "ligera"
  const full = { failures: ["free_space", "avail_mem", "low_memory"] }
  expect((await check(full, { installed: "ligera", loaded })).verdicts[0]).toBe("NO_VERIFICADO")
  expect((await check(full, { installed: "ligera", loaded: null })).verdicts[0]).toBe(
    "avail_mem,low_memory",
  )
  // The loaded model makes way for another one.
  const scarce = { availMemBytes: "900000000", failures: ["avail_mem"] }
  expect((await check(scarce, { installed: "ligera", loaded })).verdicts[1]).toBe("NO_VERIFICADO")
  expect((await check(scarce)).verdicts[1]).toBe("avail_mem")
})

it("lets nothing run on a device that can't be checked", async () => {
  const failing = await runDevicePreflight(undefined, () => Promise.reject(new Error("no plugin")))
  expect([...failing.values()].map(({ compatibility }) => compatibility)).toEqual(
    Array(3).fill({
      state: "INCOMPATIBLE",
      failures: [
        {
          requirement: "preflight_unavailable",
          required: "preflight",
          actual: "PREFLIGHT_UNAVAILABLE",
        },
      ],
    }),
  )
})
