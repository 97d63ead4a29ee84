/*
 * Sets up two areas on a phone, each with a photo, a device and a plant on its plan, and leaves
 * each with the back button. After a reload the list must show both with their picture and one
 * device online, and the overview must show each area with its own device. `setUp` starts and ends
 * on the list of areas, which lets the loop call it again.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { areaCard, createArea, givePhoto, placeDevice } from "../areasPage"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"

/**
 * The order counts: areas are made in this order, and the overview's tabs are numbered by it.
 */
const AREAS = [
  { name: "North tent", device: "Flower tent" },
  { name: "South tent", device: "Veg room" },
]

/** Two areas set up on the phone, where the back button leaves one layer at a time. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const context = await browser.newContext({
    viewport: PHONE,
    hasTouch: true,
    reducedMotion: "reduce",
    locale: "en-GB",
  })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)
  for (const area of AREAS) await setUp(page, area)

  await page.reload()
  for (const { name } of AREAS) {
    await areaCard(page, name).locator("img").first().waitFor()
    await areaCard(page, name).getByText("1 online").waitFor()
  }
  await page.goto(`${baseUrl}/overview`)
  for (const { name, device } of AREAS) {
    // The tab goes by position, not by name: "South tent" is at index 1, so its tab is "Area 2".
    await page
      .getByRole("tab", { name: `Area ${AREAS.findIndex((one) => one.name === name) + 1}` })
      .click()
    await page.getByTestId("ov2-stage-room").getByText(name).waitFor()
    await page.getByTestId("ov2-device-card").filter({ hasText: device }).first().waitFor()
  }
  await context.close()
}

const pressBack = (page: Page) =>
  page.evaluate(() => window.fakePhone.emit("App", "backButton", { canGoBack: true }))

async function setUp(page: Page, { name, device }: (typeof AREAS)[number]) {
  await createArea(page, name)
  await givePhoto(page, name)
  await placeDevice(page, name, device)

  await page.getByTestId("area-board-edit-plan").click()
  await page.getByTestId("canvas-toolbar").waitFor()
  await page.getByTestId("canvas-loading-screen").waitFor({ state: "hidden" })
  await page.getByTestId("topbar-btn-ico").click()
  await page.getByTestId("toolbar-item-plants/tomates-cherry").click()
  await page.getByTestId("room-decoration-node").waitFor()

  // The panel has to be open before the first press, or that press would already close the plan.
  await page.getByTestId("canvas-side-panel").waitFor()
  // Three presses, one layer each: the panel goes and the plan stays, then the plan goes and the
  // area stays with `?room=` in the address, then the list is back at /rooms. Each wait ends
  // before the next press, so no press can take two layers unnoticed.
  await pressBack(page)
  await page.getByTestId("canvas-side-panel").waitFor({ state: "detached" })
  await page.getByTestId("canvas-toolbar").waitFor()
  await pressBack(page)
  await page.getByTestId("area-board-edit-plan").waitFor()
  assert.match(page.url(), /\?room=/)
  await pressBack(page)
  await areaCard(page, name).waitFor()
  assert.match(page.url(), /\/rooms$/)
}
