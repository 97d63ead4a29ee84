import { expect, it } from "vitest"
import { editedName, normalizeProfileName, validateProfileName } from "./profileName"

it.each([
  [" \t\u0085\u3000", "profile_name_required"],
  ["🌱".repeat(255), undefined],
  [` ${"🌱".repeat(255)}\n`, undefined],
  ["🌱".repeat(256), "profile_name_too_long"],
  ["\uFEFF", undefined],
])("judges %j by the service's rules", (name, error) => {
  expect(validateProfileName(name)).toBe(error)
})

it("takes only the space around a name away", () => {
  expect(normalizeProfileName("\u00A0 Robin  Fields\u2028")).toBe("Robin  Fields")
})

it.each([
  ["nothing typed", null, "New"],
  ["only a blank added to the old name", { text: "Old ", over: "Old" }, "New"],
  ["a real change", { text: "Mine", over: "Old" }, "Mine"],
  ["a blank added to the present name", { text: "New ", over: "New" }, "New "],
])("shows %s when the stored name becomes New", (_case, draft, shown) => {
  expect(editedName(draft, "New")).toBe(shown)
})
