/*
 * Plays the same round on an area's plan twice at once, by mouse in a desktop window and by finger
 * in a phone-sized one. Each pass makes an area, puts a device with a reading and a plant on its
 * plan and drags both. It then scales and turns the plant, notes where everything stands, leaves,
 * reloads and expects the same strings again. `drag` checks its own outcome first, so a difference
 * after the reload can't be put down to the gesture.
 */
import assert from "node:assert/strict"
import { isDeepStrictEqual } from "node:util"
import type { Browser, Locator, Page } from "playwright-core"
import { DESK, PHONE, signIn } from "../browser"

/** What is placed on an area's plan stays as it was left, with live values on it. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  await Promise.all([
    editAndReturn(browser, baseUrl, "mouse"),
    editAndReturn(browser, baseUrl, "finger"),
  ])
}

type Pointer = "mouse" | "finger"
type Point = { x: number; y: number }

async function editAndReturn(browser: Browser, baseUrl: string, pointer: Pointer): Promise<void> {
  const isTouch = pointer === "finger"
  const context = await browser.newContext({
    viewport: isTouch ? PHONE : DESK,
    hasTouch: isTouch,
    isMobile: isTouch,
    locale: "en-GB",
  })
  const page = await context.newPage()
  // tap() works only in a context with `hasTouch`, so this choice and the context's options have
  // to follow the same flag.
  const press = (target: Locator) => (isTouch ? target.tap() : target.click())
  const pressId = (id: string) => press(page.getByTestId(id))

  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)
  await pressId("rooms-create-room")
  await page.getByTestId("create-room-dialog").getByRole("textbox").first().fill("North tent")
  await press(page.getByRole("button", { name: "Create", exact: true }))
  await openPlan(page, press)

  await pressId("topbar-btn-dev")
  await press(page.getByRole("switch", { name: "Flower tent", exact: true }))
  const device = page.getByRole("button", { name: "Flower tent", exact: true })
  await press(device)
  await press(page.getByRole("button", { name: "Add", exact: true }))
  await pressId("canvas-entity-temp_1_c")
  await pressId("canvas-side-panel-close")
  await drag(page, page.getByTestId("room-device-node"), { x: -60, y: 40 }, pointer)

  await pressId("topbar-btn-ico")
  await pressId("toolbar-item-plants/tomates-cherry")
  await pressId("canvas-side-panel-close")
  const plant = page.getByTestId("room-decoration-node")
  await drag(page, plant, { x: 70, y: 30 }, pointer)
  await pressId("decoration-scale-up")
  await pressId("decoration-rotate-45")
  await pressId("decoration-rotate-90")
  // Takes back the last step alone: 90° came after 45°, so the rotation has to read 45° again
  // while the scale stays at 1.3×.
  await pressId("canvas-undo")
  await press(plant)
  await page.getByTestId("decoration-rotation-value").getByText("45°", { exact: true }).waitFor()
  await page.getByTestId("decoration-scale-value").getByText("1.3×", { exact: true }).waitFor()

  const left = await placesOnPlan(page)
  // The room's own node isn't counted. Without this number, a plan that was already empty here
  // would match an empty one after the reload.
  assert.equal(left.length, 3)
  await pressId("room-canvas-back")
  await page.reload()
  await openPlan(page, press)
  // What the closing page couldn't write is written by this one, in its first moments.
  for (let tries = 0; tries < 50 && !isDeepStrictEqual(await placesOnPlan(page), left); tries++) {
    await page.waitForTimeout(100)
  }
  assert.deepEqual(await placesOnPlan(page), left, `${pointer}: the plan isn't as it was left`)
  await page.locator("[data-testid^=telemetry-node-]").filter({ hasText: /^\d+$/ }).waitFor()
  // Reached only on success. After a failure the context stays open, and run.ts takes its pictures
  // from the pages still open.
  await context.close()
}

async function openPlan(page: Page, press: (target: Locator) => Promise<void>): Promise<void> {
  const edit = page.getByTestId("area-board-edit-plan")
  const enter = page.getByTestId("room-card-enter-canvas")
  // isVisible() answers at once without waiting, so one of the two buttons must be there before it
  // is asked. The same steps then serve whether the area's board or its card in the list is
  // showing.
  await edit.or(enter).first().waitFor()
  if (!(await edit.isVisible())) await press(enter)
  await press(edit)
  await page.getByTestId("canvas-toolbar").waitFor()
  await page.getByTestId("canvas-loading-screen").waitFor({ state: "hidden" })
}

/** Where the canvas put its things, in units of the plan. */
function placesOnPlan(page: Page): Promise<string[]> {
  return page.locator(".react-flow__node:not(.react-flow__node-roomNode)").evaluateAll((nodes) =>
    nodes.map((node) => {
      // React Flow zooms and pans on a parent element, so a node's own transform stays the same
      // when the view differs after the reload. The strings come in document order, and the
      // comparison depends on that order too.
      const { transform } = (node as HTMLElement).style
      const look = node.querySelector("[data-decoration-id]")?.getAttribute("style") ?? ""
      return `${node.getAttribute("data-id")} ${transform} ${look}`
    }),
  )
}

async function centreOf(target: Locator): Promise<Point> {
  const box = await target.boundingBox()
  // The box is null while the element isn't visible.
  assert(box)
  return { x: box.x + box.width / 2, y: box.y + box.height / 2 }
}

async function drag(page: Page, target: Locator, by: Point, pointer: Pointer): Promise<void> {
  const from = await centreOf(target)
  await pull(page, from, by, pointer)
  const missed = async () => {
    const to = await centreOf(target)
    // The distance between where the target is and where it should be. With `by` at (-60, 40) and
    // a real move of (-52, 34) it is hypot(8, -6) = 10, which is under the 16 px allowed.
    return Math.hypot(to.x - from.x - by.x, to.y - from.y - by.y)
  }
  // The plan may be drawn a moment after the pointer has let go.
  for (let tries = 0; tries < 50 && (await missed()) >= 16; tries++) await page.waitForTimeout(100)
  assert((await missed()) < 16, `${pointer}: dropped ${await missed()} px beside the pointer`)
}

async function pull(page: Page, from: Point, by: Point, pointer: Pointer): Promise<void> {
  // Points on the way, as parts of the whole: for (-60, 40) the first lies at (-3.6, 2.4) and the
  // last at the full offset. The canvas sees a movement and not a single jump.
  const steps = [0.06, 0.3, 0.6, 1].map((part) => ({
    x: from.x + by.x * part,
    y: from.y + by.y * part,
  }))
  if (pointer === "mouse") {
    await page.mouse.move(from.x, from.y)
    await page.mouse.down()
    for (const { x, y } of steps) await page.mouse.move(x, y)
    await page.mouse.up()
    return
  }
  // Playwright's touchscreen only taps, so the finger's path goes through the DevTools protocol,
  // which ties this branch to Chromium.
  const touch = await page.context().newCDPSession(page)
  const send = (type: "touchStart" | "touchMove" | "touchEnd", touchPoints: Point[]) =>
    touch.send("Input.dispatchTouchEvent", { type, touchPoints })
  await send("touchStart", [from])
  for (const point of steps) await send("touchMove", [point])
  // The protocol wants an empty list here: no finger is left on the glass.
  await send("touchEnd", [])
}
