import { expect, test } from "vitest"
import { spokenText } from "./spokenText"

test.each([
  ["Plain text, 24.7 °C.", "Plain text, 24.7 °C."],
  ["**Flower tent** is *warm*, see `fan_in`.", "Flower tent is warm, see fan_in."],
  ["is 24 °C in **Flower", "is 24 °C in Flower"],
  ["## Today\n- Water\n1. Prune\n---\n> Rest", "Today\nWater\n1. Prune\nRest"],
  ["Read [the guide](https://docs.caldrimo.example/a_b).", "Read the guide."],
  ["3 * 4 is 12, -5 °C is cold", "3 * 4 is 12, -5 °C is cold"],
  [
    "| Room | Temperature |\n|---|---|\n| Cellar | offline | |",
    "Room, Temperature.\nCellar, offline.",
  ],
  ["|---|---|", ""],
])("says %j as %j", (markdown, spoken) => {
  expect(spokenText(markdown)).toBe(spoken)
})
