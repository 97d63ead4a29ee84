import { setTimeout as sleep } from "node:timers/promises"
import type { CDPSession, Locator, Page } from "playwright-core"

export interface Point {
  x: number
  y: number
}

const STEPS = 12
/** Longer than any hold that an item waits for. */
const HOLD_MS = 450

/** Real fingers on the screen, as the phone reports them. */
export async function fingersOn(page: Page) {
  const session: CDPSession = await page.context().newCDPSession(page)
  const send = (type: "touchStart" | "touchMove" | "touchEnd" | "touchCancel", points: Point[]) =>
    session.send("Input.dispatchTouchEvent", { type, touchPoints: points })

  async function glide(from: Point[], to: Point[]) {
    for (let step = 1; step <= STEPS; step++) {
      const part = step / STEPS
      await send(
        "touchMove",
        from.map(({ x, y }, finger) => ({
          x: x + (to[finger]!.x - x) * part,
          y: y + (to[finger]!.y - y) * part,
        })),
      )
    }
  }

  return {
    /** Holds something until it is picked up, takes it along, and lets go. */
    async drag(from: Point, by: Partial<Point>, end: "touchEnd" | "touchCancel" = "touchEnd") {
      await send("touchStart", [from])
      await sleep(HOLD_MS)
      await glide([from], [{ x: from.x + (by.x ?? 0), y: from.y + (by.y ?? 0) }])
      await send(end, [])
    },
    async swipe(from: Point, by: Partial<Point>) {
      await send("touchStart", [from])
      await glide([from], [{ x: from.x + (by.x ?? 0), y: from.y + (by.y ?? 0) }])
      await send("touchEnd", [])
    },
    /** Two fingers move apart around a point, from one distance to another. */
    async pinch(centre: Point, fromPx: number, toPx: number) {
      const pair = (px: number) => [
        { x: centre.x, y: centre.y - px / 2 },
        { x: centre.x, y: centre.y + px / 2 },
      ]
      await send("touchStart", pair(fromPx).slice(0, 1))
      await send("touchStart", pair(fromPx))
      await glide(pair(fromPx), pair(toPx))
      await send("touchEnd", [])
    },
  }
}

export async function centreOf(element: Locator): Promise<Point> {
  const box = await element.boundingBox()
  if (!box) throw new Error(`${element} isn't to be seen`)
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
}
