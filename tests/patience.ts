import { readFileSync } from "node:fs"
import { afterAll, expect, vi } from "vitest"

/** How long a test waits for what must come: a busy machine is no fault. */
const PATIENCE_MS = 15_000

const { waitFor } = vi
vi.waitFor = (check, options) =>
  waitFor(check, typeof options === "number" ? options : { timeout: PATIENCE_MS, ...options })

const { testPath } = expect.getState()
// It loads slowly, and most tests do without.
if (testPath && readFileSync(testPath, "utf8").includes("@testing-library/react")) {
  const { cleanup, configure } = await import("@testing-library/react")
  // What is still shown would go on drawing without a page.
  afterAll(cleanup)
  configure({ asyncUtilTimeout: PATIENCE_MS })
}
