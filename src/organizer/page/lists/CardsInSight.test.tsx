import { act, cleanup, fireEvent, render, screen } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { CardsInSight } from "./CardsInSight"

const CARD_PX = 16

afterEach(() => {
  cleanup()
  vi.restoreAllMocks()
})

function showCards() {
  vi.spyOn(HTMLElement.prototype, "offsetTop", "get").mockImplementation(function (
    this: HTMLElement,
  ) {
    return CARD_PX * [...(this.parentElement?.children ?? [])].indexOf(this)
  })
  const ids = Array.from({ length: 1000 }, (_, id) => String(id))
  render(
    <CardsInSight items={ids} idOf={(id) => id} label="Cards">
      {(id) => (
        <li key={id}>
          <button type="button">{id}</button>
        </li>
      )}
    </CardsInSight>,
  )
  return screen.getByRole("list", { name: "Cards" })
}

it("fills the screen also with cards that are lower than was thought", async () => {
  showCards()
  await act(async () => undefined)
  const cards = screen.getAllByRole("listitem")
  expect(cards.length * CARD_PX).toBeGreaterThanOrEqual(window.innerHeight)
  expect(cards.at(-1)?.getAttribute("aria-posinset")).toBe(String(cards.length))
})

it("keeps the focus in the list when its card is scrolled out of sight", async () => {
  const list = showCards()
  screen.getByRole("button", { name: "2" }).focus()
  vi.spyOn(list, "getBoundingClientRect").mockReturnValue(new DOMRect(0, -9000, 300, 16_000))
  await act(async () => void fireEvent.scroll(document))
  expect(screen.queryByRole("button", { name: "2" })).toBeNull()
  expect(document.activeElement).toBe(list)
})
