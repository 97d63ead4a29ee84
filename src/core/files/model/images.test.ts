import { expect, it } from "vitest"
import { scaledSize } from "./images"

it.each([
  [4000, 3000, 1600, 1200],
  [1200, 800, 1200, 800],
  [5000, 1, 1600, 1],
])("stores a photo of %i × %i as %i × %i", (width, height, newWidth, newHeight) => {
  expect(scaledSize(width, height, 1600)).toEqual({ width: newWidth, height: newHeight })
})
