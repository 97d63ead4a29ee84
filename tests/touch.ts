import type { Locator } from "playwright-core"

type Fingers = readonly [first: number, second: number]

/** Moves two fingers side by side over an element; positions are shares of its width. */
export async function pinch(target: Locator, from: Fingers, to: Fingers, steps = 12) {
  const page = target.page()
  const box = await target.boundingBox()
  if (!box) throw new Error("There is nothing to touch")
  const session = await page.context().newCDPSession(page)
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", share: number) =>
    session.send("Input.dispatchTouchEvent", {
      type,
      touchPoints:
        type === "touchEnd"
          ? []
          : from.map((start, id) => ({
              id,
              x: box.x + box.width * (start + ((to[id] ?? start) - start) * share),
              y: box.y + box.height / 2,
            })),
    })
  await touch("touchStart", 0)
  for (let step = 1; step <= steps; step++) await touch("touchMove", step / steps)
  await touch("touchEnd", 1)
  await session.detach()
}
