import { expect, it } from "vitest"
import { confirmTeamStop } from "./confirmStop"

it("keeps nobody from signing out whose organizer doesn't open", async () => {
  const never = new Promise<never>(() => {})
  const setTimer = (run: () => void) => {
    queueMicrotask(run)
    return () => undefined
  }
  expect(await confirmTeamStop({ repos: () => never, transport: () => null, setTimer })).toBe(true)
})
