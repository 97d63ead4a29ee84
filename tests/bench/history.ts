/*
 * Measures the longest frame while the history chart is pinched and moved. The same gestures run
 * at normal speed and then on a slowed processor, and an idle empty page shows what the machine
 * itself causes.
 */
import type { Page } from "playwright-core"
import { PHONE } from "../browser"
import { pinch } from "../touch"
import { type Figure, ms } from "./figure"
import { framesDuring } from "./frames"
import { openSignedIn, slowProcessor, withOwnProfile } from "./signedIn"

const LINES = 6
const SLOWER = 4

/** Six lines over 90 days, pinched and moved back and forth. */
export async function measureHistory(baseUrl: string): Promise<Figure[]> {
  return withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    await page.goto(`${baseUrl}/history`)
    const tiles = page.locator("[data-testid^=history-tile-]")
    for (let line = 0; line < LINES; line++) await tiles.nth(line).click()
    await page.getByTestId("history-range-90d").click()
    await page.getByTestId("ombrichart-canvas").scrollIntoViewIfNeeded()
    await page.waitForTimeout(3000)
    const usual = await framesDuring(page, () => touchChart(page))
    const slowed = await slowProcessor(page, SLOWER)
    const slow = await framesDuring(page, () => touchChart(page))
    await slowed.detach()
    // Opened after the slowdown has ended, so that it compares with the figure at normal speed.
    const empty = await context.newPage()
    const still = await framesDuring(empty, () => empty.waitForTimeout(5000))
    return [
      {
        name: `Longest frame, ${LINES} lines over 90 days, pinched and moved`,
        value: ms(usual),
        aim: `under 50 ms (slowed ${SLOWER} times: ${ms(slow)}; an empty page: ${ms(still)})`,
      },
    ]
  }, PHONE)
}

/**
 * The fingers spread, move right, move left and close again. Each gesture has its reverse, so the
 * slowed run starts from about the same view as the first.
 */
async function touchChart(page: Page) {
  const chart = page.getByTestId("ombrichart-canvas")
  await pinch(chart, [0.45, 0.55], [0.15, 0.85], 60)
  await pinch(chart, [0.2, 0.4], [0.6, 0.8], 60)
  await pinch(chart, [0.6, 0.8], [0.2, 0.4], 60)
  await pinch(chart, [0.15, 0.85], [0.45, 0.55], 60)
}
