import { expect, it } from "vitest"
import { isMissingTenant, passwordScore, registrationFault } from "./rules"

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

it.each([
  [{}, null],
  [{ name: "A" }, "Name must be at least 2 characters"],
  [{ name: "🌱" }, null],
  [{ name: "🌱".repeat(255) }, null],
  [{ name: "🌱".repeat(256) }, "Name must be 255 characters or fewer"],
  [{ email: "ada", password: "" }, "Invalid email address"],
  [{ password: "abc" }, "Password must be at least 8 characters"],
  [{ confirmPassword: "Abcdefg2" }, "Passwords don't match"],
])("reports the first broken rule of %j", (members, message) => {
  expect(registrationFault({ ...form, ...members })).toBe(message)
})

it("registers only people whom the service has no account for", () => {
  expect(isMissingTenant("Missing tenant_id claim in token")).toBe(true)
  expect(isMissingTenant("Tenant 7 not found")).toBe(true)
  expect(isMissingTenant("Token not found")).toBe(false)
  expect(isMissingTenant({ message: "Tenant 7 not found" })).toBe(false)
})
