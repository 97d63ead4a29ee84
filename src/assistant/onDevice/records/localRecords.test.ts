/*
 * Checks the stored records through the public functions while writing to and reading from
 * `localStorage` directly. That also pins the storage keys and the stored form, which installed
 * apps depend on to find their data again.
 */
import { beforeEach, expect, it } from "vitest"
import {
  getLocalAiInstallationId,
  getLocalAssistantProfile,
  recordTurnInJournal,
  removeTurnFromJournal,
} from "."

const ANA = { tenantId: "greenhouse", userId: "ana", deviceId: "phone" }

beforeEach(() => localStorage.clear())

// Fifty leaves pass though each takes two UTF-16 units, because the limit counts code points. A
// tab at the edge is trimmed away before control characters are looked for; one inside the name is
// refused.
it.each([
  [{ assistantName: " \tSalvia " }, { assistantName: "Salvia" }],
  [{ assistantName: "🌿".repeat(50) }, { assistantName: "🌿".repeat(50) }],
  [{ assistantName: "🌿".repeat(51) }, null],
  [{ assistantName: "Sal\tvia" }, null],
  [{ assistantName: "  " }, null],
  [{ interactionStyle: "brief" }, null],
  [{ assistantName: "Salvia", interactionStyle: "  " }, { assistantName: "Salvia" }],
  [{ assistantName: "Salvia", interactionStyle: 7 }, { assistantName: "Salvia" }],
  [{ assistantName: "Salvia", interactionStyle: "a\nb" }, null],
])("reads the stored profile %j", (stored, profile) => {
  const key = "caldrimo-local-assistant-profile:greenhouse:ana:phone"
  localStorage.setItem(key, JSON.stringify(stored))
  expect(getLocalAssistantProfile(ANA)).toEqual(profile)
  // The same user on another device finds no profile, whatever was stored.
  expect(getLocalAssistantProfile({ ...ANA, deviceId: "tablet" })).toBeNull()
})

it("names an installation once", () => {
  // A UUID has 32 hex digits and 4 hyphens, hence 36 characters.
  expect(getLocalAiInstallationId()).toMatch(/^[\da-f-]{36}$/)
  expect(getLocalAiInstallationId()).toBe(getLocalAiInstallationId())
})

it("forgets a finished answer, but none of another user", () => {
  const entry = { ...ANA, turnId: "1", requestId: "r", state: "GENERATING", updatedAt: "" } as const
  // Starts with a null entry, which the journal has to drop instead of failing on it.
  localStorage.setItem("caldrimo-local-ai-turn-journal", "[null]")
  recordTurnInJournal(entry)
  recordTurnInJournal({ ...entry, userId: "ben" })
  removeTurnFromJournal(ANA, "1")
  const left = JSON.parse(localStorage.getItem("caldrimo-local-ai-turn-journal")!)
  // The array's length is compared too, so neither null nor Ana's entry may remain.
  expect(left).toMatchObject([{ userId: "ben" }])
})
