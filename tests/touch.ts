import type { Locator, Page } from "playwright-core"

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
  // Without a pause, however slow the machine is: whoever rests in the middle sees finer lines.
  await Promise.all(
    Array.from({ length: steps }, (_, step) => touch("touchMove", (step + 1) / steps)),
  )
  await touch("touchEnd", 1)
  await session.detach()
}

export interface Point {
  x: number
  y: number
}

const STEPS = 12
/** Longer than anything waits before it is picked up. */
const HOLD_MS = 450

interface Stroke {
  from: Point
  by: Partial<Point>
  /** Rests first, until what lies under the finger is picked up. */
  hold?: boolean
  /** The system takes the finger away, as it does for an incoming call. */
  cancelled?: boolean
}

/** Draws one finger over the screen. */
export async function stroke(page: Page, { from, by, hold, cancelled }: Stroke) {
  const session = await page.context().newCDPSession(page)
  const at = (share: number) => [
    { x: from.x + (by.x ?? 0) * share, y: from.y + (by.y ?? 0) * share },
  ]
  const touch = (type: "touchStart" | "touchMove" | "touchEnd" | "touchCancel", points: Point[]) =>
    session.send("Input.dispatchTouchEvent", { type, touchPoints: points })
  await touch("touchStart", at(0))
  if (hold) await page.waitForTimeout(HOLD_MS)
  for (let step = 1; step <= STEPS; step++) await touch("touchMove", at(step / STEPS))
  await touch(cancelled ? "touchCancel" : "touchEnd", [])
  await session.detach()
}

export async function centreOf(element: Locator): Promise<Point> {
  const box = await element.boundingBox()
  if (!box) throw new Error("There is nothing to touch")
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
}

/** One finger rests until it has picked something up; then a second one comes down above it, and both move apart. */
export async function pinchFromHeld(page: Page, { x, y }: Point) {
  const session = await page.context().newCDPSession(page)
  const touch = (type: "touchStart" | "touchMove" | "touchEnd", ...ys: number[]) =>
    session.send("Input.dispatchTouchEvent", {
      type,
      touchPoints: ys.map((fingerY, id) => ({ x, y: fingerY, id })),
    })
  await touch("touchStart", y)
  await page.waitForTimeout(HOLD_MS)
  await touch("touchStart", y, y - 60)
  for (let step = 1; step <= STEPS; step++) {
    await touch("touchMove", y + 2 * step, y - 60 - 4 * step)
  }
  await touch("touchEnd")
  await session.detach()
}
