/*
 * Pins the password score, the order in which registration faults are reported, and which service
 * answers count as a missing account.
 */
import { expect, it } from "vitest"
import { isMissingTenant, passwordScore, registrationFault } from "./rules"

// The accented password has nine characters but no letter within A-Z or a-z, so only the length
// counts.
it.each([
  ["", 0],
  ["abcdefgh", 2],
  ["ÁÉÍÓÚáéíó", 1],
  ["Abcdefg1", 4],
])("scores the password %j with %i", (password, score) => {
  expect(passwordScore(password)).toBe(score)
})

const form = {
  name: "Ada",
  email: "ada@example.com",
  password: "Abcdefg1",
  confirmPassword: "Abcdefg1",
}

// Each case changes the valid form above. The one with "ada" and an empty password breaks several
// rules and must report the address, which is checked first.
it.each([
  [{}, null],
  [{ name: "A" }, "welcome.name_short"],
  [{ name: "🌱" }, null],
  [{ name: "🌱".repeat(255) }, null],
  [{ name: "🌱".repeat(256) }, "welcome.name_long"],
  [{ email: "ada", password: "" }, "welcome.invalid_email"],
  [{ password: "abc" }, "welcome.password_short"],
  [{ confirmPassword: "Abcdefg2" }, "welcome.passwords_differ"],
])("reports the first broken rule of %j", (members, message) => {
  expect(registrationFault({ ...form, ...members })).toBe(message)
})

it("registers only people whom the service has no account for", () => {
  expect(isMissingTenant("Missing tenant_id claim in token")).toBe(true)
  expect(isMissingTenant("Tenant 7 not found")).toBe(true)
  expect(isMissingTenant("Token not found")).toBe(false)
  expect(isMissingTenant({ message: "Tenant 7 not found" })).toBe(false)
})
