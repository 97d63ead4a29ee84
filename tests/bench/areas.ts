/*
 * Measures how fast the overview answers taps and how long the areas list takes to appear. Both
 * run on one signed-in page in a phone-sized setup. The order matters: the taps are timed with the
 * smaller stock, which is then filled up for the list.
 */
import type { Page } from "playwright-core"
import { PHONE } from "../browser"
import { servePage } from "../bundlePage"
import { serviceAt } from "../service"
import { type Figure, median, ms } from "./figure"
import { answersDuring } from "./frames"
import { openSignedIn, slowProcessor, withOwnProfile } from "./signedIn"

const BUSY = { areas: 12, devices: 30 }
const HUGE = { areas: 50, devices: 300 }
const TAPS = 12

export async function measureAreas(baseUrl: string): Promise<Figure[]> {
  const service = serviceAt(baseUrl)
  return withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    await service.addDevices(BUSY.devices, 1000)
    await createAreas(page, baseUrl, BUSY.areas)
    const taps = await tapOverview(page, baseUrl)
    // Only the difference is added: 270 more devices and 38 more areas bring the totals to 300 and
    // 50.
    await service.addDevices(HUGE.devices - BUSY.devices, 1000)
    await createAreas(page, baseUrl, HUGE.areas - BUSY.areas)
    const list = await timeAreasList(page, baseUrl)
    return [
      {
        name: `Areas list shown, ${HUGE.areas} areas and ${HUGE.devices} devices`,
        value: ms(list),
        aim: "no visible wait",
      },
      {
        name: `Overview answers a tap, ${BUSY.devices} devices, slowed 4 times`,
        value: ms(median(taps)),
        aim: `under 100 ms (slowest of ${TAPS}: ${ms(Math.max(...taps))})`,
      },
    ]
  }, PHONE)
}

async function createAreas(page: Page, baseUrl: string, count: number): Promise<void> {
  const address = `${baseUrl}/many-areas/`
  await servePage(page.context(), address, "tests/pages/manyAreas.ts")
  await page.goto(address)
  // The page's script has to put its function on `window` before it can be called.
  await page.waitForFunction(() => "createAreas" in window)
  await page.evaluate((count) => window.createAreas(count), count)
}

/** From the tap in the navigation until every area is drawn. */
async function timeAreasList(page: Page, baseUrl: string): Promise<number> {
  await page.goto(`${baseUrl}/overview`)
  await page.getByTestId("ov2-stage-area").first().waitFor()
  await page.waitForTimeout(3000)
  // Timed inside the page, so the trip between test and browser isn't counted. The function can't
  // see this module's constants there and gets the number of areas as an argument.
  return page.getByTestId("nav-rooms").evaluate(async (tab: HTMLElement, areas) => {
    const start = performance.now()
    tab.click()
    while (document.querySelectorAll("[data-room-id]").length < areas) {
      await new Promise(requestAnimationFrame)
    }
    // A frame callback runs before its frame is painted; waiting for one more lets the last areas
    // be painted first.
    await new Promise(requestAnimationFrame)
    return performance.now() - start
  }, HUGE.areas)
}

/** From each tap on the next device's dot until the browser has drawn the answer. */
async function tapOverview(page: Page, baseUrl: string): Promise<number[]> {
  await page.goto(`${baseUrl}/overview`)
  const dots = page.getByTestId("ov2-pager").getByRole("tab")
  await dots.first().waitFor()
  const slowed = await slowProcessor(page, 4)
  await page.waitForTimeout(3000)
  const answers = await answersDuring(page, async () => {
    for (let tap = 1; tap <= TAPS; tap++) {
      // Goes through dots 1 to 5 and then 0, twice in 12 taps, so no tap repeats the dot before
      // it.
      await dots.nth(tap % 6).tap()
      await page.waitForTimeout(700)
    }
  })
  await slowed.detach()
  return answers
}
