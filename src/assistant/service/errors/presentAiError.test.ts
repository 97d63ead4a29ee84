import { expect, it } from "vitest"
import { presentAiError } from "./presentAiError"

it.each([
  ["BUSY", "busy", true, "BUSY"],
  ["TOTAL_TIMEOUT", "generic", true, "TOTAL_TIMEOUT"],
  ["LOCAL_TURN_FAILED", "generic", false, "LOCAL_TURN_FAILED"],
  ["busy", "generic", false, ""],
  ["NO", "generic", false, ""],
  ["A".repeat(65), "generic", false, ""],
  [undefined, "generic", false, ""],
])("tells %s as %s", (value, messageKey, declared, rawCode) => {
  expect(presentAiError(value)).toMatchObject({ messageKey, declared, rawCode })
})
