/*
 * Checks that a plan that was ready once keeps answering "ready" after its snapshot goes back to
 * loading.
 */
import { renderHook } from "@testing-library/react"
import { expect, it } from "vitest"
import type { SnapshotStatus } from "./model/readiness"
import { useCanvasReadiness } from "./useCanvasReadiness"

it("doesn't cover the plan again when a device is added to it", () => {
  const { result, rerender } = renderHook(
    ({ snapshot }) => useCanvasReadiness(snapshot, true, true),
    { initialProps: { snapshot: "ready" as SnapshotStatus } },
  )
  expect(result.current).toBe("ready")
  // Both flags stay true, so the snapshot is all that changes here.
  rerender({ snapshot: "loading" })
  expect(result.current).toBe("ready")
})
