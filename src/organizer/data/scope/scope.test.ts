/*
 * Pins down how instants are brought to UTC with six decimals, which inputs are refused with which
 * message, and which ids make no scope.
 */
import { describe, expect, it, test } from "vitest"
import { parseCanonicalInstant, toCanonicalInstant } from "./model/instant"
import { makeOrganizerScope } from "./model/scope"

describe("an instant", () => {
  // Surplus digits are cut, not rounded: .9999999 becomes .999999. An offset is subtracted, so
  // 10:00 at +23:59 is 10:01 of the day before.
  it.each([
    ["2024-03-10T10:00:00Z", "2024-03-10T10:00:00.000000Z"],
    ["2024-03-10T10:00:00.5+02:00", "2024-03-10T08:00:00.500000Z"],
    ["2024-03-10T10:00:00.9999999Z", "2024-03-10T10:00:00.999999Z"],
    ["2024-03-10T10:00:00+23:59", "2024-03-09T10:01:00.000000Z"],
    ["0000-01-01T00:00:00Z", "0000-01-01T00:00:00.000000Z"],
    [new Date(1.5e12), "2017-07-14T02:40:00.000000Z"],
  ])("%s becomes %s", (given, canonical) => {
    expect(toCanonicalInstant(given)).toBe(canonical)
  })

  // The year is judged after the shift to UTC: 00:30 at +01:00 on the first day of year 0 would
  // fall in the year before.
  it.each([
    ["2024-02-30T00:00:00Z", "fecha u hora inexistente"],
    ["2023-02-29T00:00:00Z", "fecha u hora inexistente"],
    ["2024-03-10T24:00:00Z", "fecha u hora inexistente"],
    ["2024-03-10T23:59:60Z", "fecha u hora inexistente"],
    ["2024-03-10T10:00:00+24:00", "desplazamiento inválido"],
    ["0000-01-01T00:30:00+01:00", "año fuera de 0000-9999"],
    ["9999-12-31T23:30:00-01:00", "año fuera de 0000-9999"],
    ["2024-03-10T10:00:00", "se exige un ISO"],
    ["2024-03-10 10:00:00Z", "se exige un ISO"],
    [1.5e12, "se exige un ISO"],
    [new Date(Number.NaN), "fecha inválida"],
  ])("%s is refused", (given, message) => {
    expect(() => toCanonicalInstant(given)).toThrow(message)
  })

  it("is read back to the millisecond", () => {
    expect(parseCanonicalInstant("2024-03-10T10:00:00.123999Z").getUTCMilliseconds()).toBe(123)
  })
})

// When both ids are bad the principal is named, as with 129 letters and an empty workspace. 128
// letters pass, so there the 5 is blamed.
test.each([
  ["", "w", "principal_id"],
  [" ana", "w", "principal_id"],
  ["a\tb", "w", "principal_id"],
  ["a".repeat(129), "", "principal_id"],
  ["a".repeat(128), 5, "workspace_id"],
])("%j and %j make no scope", (principal, workspace, named) => {
  expect(() => makeOrganizerScope(principal, workspace)).toThrow(`${named} ausente o inválido`)
})
