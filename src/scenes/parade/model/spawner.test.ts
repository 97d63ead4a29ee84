/*
 * Checks the spawn weight of one sample figure through the real context and season lookups, so a
 * change to the context weights shows up here too.
 */
import { expect, it } from "vitest"
import { pickParadeContext } from "./contexts"
import { type SeasonalTheme, seasonalThemeOf } from "./seasons"
import { type Candidate, weightOf } from "./spawner"

const dog: Candidate = {
  id: "dog",
  category: "animals",
  tags: ["pet"],
  layer: "ground",
  spawnWeight: 14,
}

// 14 times 2.2 for animals in rooms is 30.8; an unknown tab leaves 14; the fan's 1.5 beats the
// room's 2.2 and gives 21.
it.each([
  ["rooms", undefined, 30.8],
  ["settings", undefined, 14],
  ["rooms", "CO2 FAN 32A", 21],
])("on the tab %s with device %s a dog weighs %f", (tab, deviceType, weight) => {
  const context = pickParadeContext(tab, deviceType)
  expect(weightOf(dog, { context, theme: seasonalThemeOf(new Date()) })).toBeCloseTo(weight)
})

const winter: SeasonalTheme = {
  id: "winter",
  name: "Winter",
  activeRange: { start: "12-10", end: "01-06" },
  boostTags: ["pet"],
}

// The boost triples 14 to 42. Times without a zone are read as local, which matches the local
// month and day used by the lookup.
it.each([
  ["2026-12-09T12:00", 14],
  ["2026-12-31T12:00", 42],
  ["2027-01-01T12:00", 42],
  ["2027-01-07T12:00", 14],
])("on %s a season over the year's end gives the dog %i", (day, weight) => {
  const theme = seasonalThemeOf(new Date(day), [winter])
  expect(weightOf(dog, { context: undefined, theme })).toBe(weight)
})
