import { expect, it } from "vitest"
import { cardsWithin } from "./model/inSight"

const CARDS = [100, 50, 200, 50]

it.each([
  ["the top", { from: 0, to: 120 }, { first: 0, end: 2, above: 0, below: 250 }],
  ["the middle", { from: 100, to: 160 }, { first: 1, end: 3, above: 100, below: 50 }],
  ["inside one card", { from: 200, to: 210 }, { first: 2, end: 3, above: 150, below: 50 }],
  [
    "past the end, after cards were deleted",
    { from: 900, to: 990 },
    { first: 4, end: 4, above: 400, below: 0 },
  ],
  ["above the list", { from: -500, to: -100 }, { first: 0, end: 0, above: 0, below: 400 }],
])("draws what is seen at %s", (_, stretch, expected) => {
  expect(cardsWithin(CARDS, stretch)).toEqual(expected)
})
