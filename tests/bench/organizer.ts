import type { Page } from "playwright-core"
import { servePage } from "../bundlePage"
import { type Figure, median, ms } from "./figure"
import { withOwnProfile } from "./signedIn"

const ITEMS = 10_000
const WRITES = 100

export async function measureOrganizer(baseUrl: string): Promise<Figure[]> {
  return withOwnProfile(async (context) => {
    const address = `${baseUrl}/organizer-bench/`
    await servePage(context, address, "tests/pages/organizer.ts")
    const page = await context.newPage()
    await load(page, address)
    await page.evaluate(fill, ITEMS)
    await load(page, address)
    const opening = await page.evaluate(async () => {
      const start = performance.now()
      await window.openOrganizer()
      return performance.now() - start
    })
    const writes = await page.evaluate(writeOften, WRITES)
    return [
      {
        name: `Opening the organizer, ${ITEMS} items`,
        value: ms(opening),
        aim: "no visible wait",
      },
      {
        name: `Adding a task to the organizer, ${ITEMS} items`,
        value: ms(median(writes)),
        aim: "under 5 ms",
      },
    ]
  })
}

async function load(page: Page, address: string): Promise<void> {
  await page.goto(address)
  await page.waitForFunction(() => "openOrganizer" in window)
}

async function fill(items: number): Promise<void> {
  const store = await window.openOrganizer()
  await store.transaction(async (tx) => {
    for (let item = 0; item < items; item++) {
      const due_at = new Date(Date.UTC(2026, 0, 1, item))
      await store.tasks.create({ name: `Task ${item}`, description: "Water", due_at }, tx)
    }
  })
}

async function writeOften(writes: number): Promise<number[]> {
  const store = await window.openOrganizer()
  const times: number[] = []
  for (let write = 0; write < writes; write++) {
    const start = performance.now()
    await store.tasks.create({ name: "New", description: "Water", due_at: new Date() })
    times.push(performance.now() - start)
  }
  return times
}
