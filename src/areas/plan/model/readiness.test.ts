import { expect, it } from "vitest"
import { canvasReadiness, type LoadState } from "./readiness"

const opened: LoadState = {
  snapshot: "loading",
  hasTelemetry: false,
  isOnlineStable: true,
  elapsedMs: 0,
}

it.each([
  [{}, "loading"],
  [{ hasTelemetry: true }, "loading"],
  [{ snapshot: "error" }, "loading"],
  [{ snapshot: "error", elapsedMs: 3000 }, "ready"],
  [{ snapshot: "ready", hasTelemetry: true }, "ready"],
  [{ isOnlineStable: false }, "ready"],
  [{ elapsedMs: 10_000 }, "timed-out"],
] as const)("with %o the plan is %s", (change, expected) => {
  expect(canvasReadiness({ ...opened, ...change })).toBe(expected)
})
