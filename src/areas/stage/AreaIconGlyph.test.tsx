import { cleanup, render } from "@testing-library/react"
import { afterEach, expect, it } from "vitest"
import type { AreaIcon } from "@/places/database"
import { AreaIconGlyph } from "./AreaIconGlyph"

afterEach(cleanup)

it.each(["greenhouse", "constructor"])("draws an area whose icon is the unknown %s", (icon) => {
  const { container } = render(<AreaIconGlyph icon={icon as AreaIcon} />)
  expect(container.querySelector("svg")).toBeTruthy()
})
