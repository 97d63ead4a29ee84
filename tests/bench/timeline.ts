import type { Page } from "playwright-core"
import { PHONE } from "../browser"
import { servePage } from "../bundlePage"
import { centreOf, stroke } from "../touch"
import { type Figure, ms } from "./figure"
import { framesDuring } from "./frames"
import { openSignedIn, withOwnProfile } from "./signedIn"

const ITEMS = 3000
const ZOOMS = ["year", "week", "hour", "month", "day"]

/** A grower's year, scrolled and zoomed on the phone. */
export async function measureTimeline(baseUrl: string): Promise<Figure[]> {
  return withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    const address = `${baseUrl}/organizer-year/`
    await servePage(context, address, "tests/pages/organizer.ts")
    await page.goto(address)
    await page.waitForFunction(() => "openOrganizer" in window)
    await page.evaluate(fillYear, ITEMS)

    await page.goto(`${baseUrl}/organizer`)
    await page.getByTestId("timeline-clip").first().waitFor()
    await page.waitForTimeout(3000)
    const scrolled = await framesDuring(page, () => scroll(page))
    const zoomed = await framesDuring(page, () => zoom(page))
    const empty = await context.newPage()
    const still = await framesDuring(empty, () => empty.waitForTimeout(5000))
    const aim = `under 50 ms (an empty page: ${ms(still)})`
    return [
      { name: `Longest frame, timeline of ${ITEMS} items scrolled`, value: ms(scrolled), aim },
      { name: `Longest frame, timeline of ${ITEMS} items zoomed`, value: ms(zoomed), aim },
    ]
  }, PHONE)
}

/** Over the column of times: a finger on an item would move the item. */
async function scroll(page: Page) {
  const { y } = await centreOf(page.getByTestId("timeline-scroll"))
  const x = 20
  for (const by of [-250, -250, 250, 250]) {
    await stroke(page, { from: { x, y: y - by / 2 }, by: { y: by } })
  }
  // A tap on a page that still glides only stops it.
  await page.waitForTimeout(1500)
}

async function zoom(page: Page) {
  for (const step of ZOOMS) {
    await page.getByTestId("timeline-zoom-menu").tap()
    await page.getByTestId(`timeline-zoom-menu-option-${step}`).tap()
    await page.waitForTimeout(500)
    await scroll(page)
  }
}

async function fillYear(items: number): Promise<void> {
  const store = await window.openOrganizer()
  await store.legacy.startEmpty()
  await store.preferences.set("arc_days", 180)
  const start = Date.now() - 180 * 86_400_000
  await store.transaction(async (tx) => {
    for (let item = 0; item < items; item++) {
      const due_at = new Date(start + (item / items) * 360 * 86_400_000)
      const place = { duration_min: 45, column_index: item % 4 }
      await store.tasks.create({ name: `Task ${item}`, description: "Water", due_at, ...place }, tx)
    }
  })
}
