import { afterEach, expect, it } from "vitest"
import { isEndToEndMode } from "./endToEnd"
import { featuresOf } from "./features"

afterEach(() => window.history.replaceState(null, "", "/"))

it("shows no unfinished feature in a shipped build, and the assistant in none", () => {
  expect(Object.values(featuresOf("production")).some(Boolean)).toBe(false)
  const inDevelopment = Object.entries(featuresOf("development"))
  expect(inDevelopment.filter(([, shown]) => !shown).map(([name]) => name)).toEqual([
    "aiChat",
    "localAi",
  ])
})

it("lets only development and test builds switch the assistant on", () => {
  expect(featuresOf("development", true).aiChat).toBe(true)
  expect(featuresOf("production", true).aiChat).toBe(false)
})

it("lets no link switch a shipped build to demo data", () => {
  window.history.replaceState(null, "", "/?e2e=1")
  expect([isEndToEndMode("development"), isEndToEndMode("production")]).toEqual([true, false])
})
