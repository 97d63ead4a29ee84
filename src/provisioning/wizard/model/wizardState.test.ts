import { expect, it } from "vitest"
import { PENDING_STAGES } from "@/provisioning/registration"
import { INITIAL_WIZARD, isLeftToClaim, type KeptSetUp, provisioningReducer } from "./wizardState"

const NOW = Date.UTC(2026, 0, 12)
const MINUTE = 60_000
const config = { ssid: "Greenhouse", pairingCode: "K7Q2", networkBound: true }
const kept = { at: NOW - 5 * MINUTE, modelId: "gone", deviceMac: "7C:9E:BD:10:F0:A1", config }

const goOn = (record: unknown, wizard = INITIAL_WIZARD) =>
  provisioningReducer(wizard, { type: "GO_ON", kept: record as KeptSetUp, now: NOW })

it.each([
  ["goes on where the phone ended it", kept, 5],
  [
    "first leaves the controller's network",
    { ...kept, config: { ...config, networkBound: false } },
    4,
  ],
  ["begins anew a day later", { ...kept, at: NOW - 24 * 60 * MINUTE }, 1],
  ["begins anew with a record of another kind", { step: 5, microStages: null }, 1],
  ["begins anew with half a record", { ...kept, config: null }, 1],
  ["begins anew with no record at all", "rubbish", 1],
])("%s", (_, record, step) => {
  const wizard = goOn(record)
  if (step === 1) expect(wizard).toBe(INITIAL_WIZARD)
  else expect(wizard).toMatchObject({ step, deviceMac: kept.deviceMac, isSubmitting: true })
})

it("is kept until the controller is claimed: the next to be added is another one", () => {
  const wizard = goOn(kept)
  const stages = { ...PENDING_STAGES, claim: { status: "success" as const } }
  const claimed = provisioningReducer(wizard, { type: "SET_MICRO_STAGES", stages })
  expect([wizard, claimed].map(isLeftToClaim)).toEqual([true, false])
})
