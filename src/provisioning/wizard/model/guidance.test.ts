import { expect, it } from "vitest"
import { frameStatusFor, type GuideInput, narrativeStatusFor } from "./guidance"
import { advanceTypewriter, UNTYPED } from "./typewriter"

const quiet = { isChecking: false, isScanning: false, isSubmitting: false, hasError: false }
const stage = (status: "pending" | "running" | "success" | "error") => ({ status })
const done = { waitReboot: stage("success"), verify: stage("success") }

it.each<[Partial<GuideInput> & Pick<GuideInput, "step">, string, string]>([
  [{ step: 2, isChecking: true }, "running", "running"],
  [{ step: 2, isScanning: true }, "running", "idle"],
  [{ step: 4, isSubmitting: true }, "running", "idle"],
  [{ step: 4, microStages: {} }, "idle", "idle"],
  [{ step: 4, microStages: done }, "success", "success"],
  [{ step: 4, microStages: { ...done, claim: stage("error") } }, "error", "error"],
  [{ step: 1, hasError: true }, "error", "error"],
])("%j: the rail shows %s, the guide speaks of %s", (input, frame, narrative) => {
  const guide = { ...quiet, ...input }
  expect([frameStatusFor(guide), narrativeStatusFor(guide)]).toEqual([frame, narrative])
})

it("types after its delay, and catches up after a slow frame", () => {
  const pace = { length: 5, speedMs: 16, delayMs: 100 }
  const shown: number[] = []
  let typing = UNTYPED
  for (const now of [1000, 1099, 1100, 1110, 1132, 1900]) {
    typing = advanceTypewriter(typing, now, pace)
    shown.push(typing.shown)
  }
  expect(shown).toEqual([0, 0, 1, 1, 3, 5])
})
