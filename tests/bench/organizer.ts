/*
 * Measures the organizer's store and its screens. The store part times opening and adding on a
 * bare test page; the other fills the same kind of store and then times tabs and saved notes in
 * the app. Both fill the data through functions that run in the page and reach the store through
 * `window`. They run one after the other, so neither loads the machine during the other's timing.
 */
import type { Page } from "playwright-core"
import { PHONE } from "../browser"
import { servePage } from "../bundlePage"
import { type Figure, median, ms } from "./figure"
import { answersDuring } from "./frames"
import { openSignedIn, slowProcessor, withOwnProfile } from "./signedIn"

const ITEMS = 10_000
const WRITES = 100
/** Of notes, and as many tasks. */
const LISTED = 1000
const SAVED = 5
/**
 * Gone through twice for 12 taps. Neighbours differ, also from the last back to the first, so each
 * tap changes the tab.
 */
const TABS = ["notes", "tasks", "calendar", "notes", "timeline", "tasks"]

export const measureOrganizer = async (baseUrl: string): Promise<Figure[]> => [
  ...(await measureStore(baseUrl)),
  ...(await measureLists(baseUrl)),
]

async function measureStore(baseUrl: string): Promise<Figure[]> {
  return withOwnProfile(async (context) => {
    const address = `${baseUrl}/organizer-bench/`
    await servePage(context, address, "tests/pages/organizer.ts")
    const page = await context.newPage()
    await load(page, address)
    await page.evaluate(fill, ITEMS)
    // Loading again discards what the page held in memory, so the timed opening starts from the
    // stored items.
    await load(page, address)
    const opening = await page.evaluate(async () => {
      const start = performance.now()
      await window.openOrganizer()
      return performance.now() - start
    })
    // The store stays open and full from the step before; these 100 tasks come on top of the
    // 10,000.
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

async function measureLists(baseUrl: string): Promise<Figure[]> {
  return withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    // The same origin as the app, so that the app finds the items written by this page.
    const address = `${baseUrl}/organizer-bench/`
    await servePage(context, address, "tests/pages/organizer.ts")
    await load(page, address)
    await page.evaluate(fillLists, LISTED)
    await page.goto(`${baseUrl}/organizer`)
    await page.getByTestId("timeline-clip").first().waitFor()
    await page.waitForTimeout(3000)
    const slowed = await slowProcessor(page, 4)
    const taps = await answersDuring(page, async () => {
      for (const tab of [...TABS, ...TABS]) {
        await page.getByTestId(`organizer-tab-${tab}`).tap()
        await page.waitForTimeout(1500)
      }
    })
    await page.getByTestId("organizer-tab-notes").tap()
    const saved: number[] = []
    // One at a time and each with its own text, because the timing ends when that text heads the
    // list.
    for (let note = 0; note < SAVED; note++) saved.push(await saveNote(page, `Saved ${note}`))
    await slowed.detach()
    const crowd = `${LISTED} notes and tasks, slowed 4 times`
    return [
      {
        name: `A tab answers, ${crowd}`,
        value: ms(median(taps)),
        aim: `under 100 ms (slowest of ${taps.length}: ${ms(Math.max(...taps))})`,
      },
      { name: `A saved note shows, ${crowd}`, value: ms(median(saved)), aim: "under 200 ms" },
    ]
  }, PHONE)
}

/** From the press until the note is drawn in the list. */
async function saveNote(page: Page, text: string): Promise<number> {
  await page.getByTestId("add-note-btn").tap()
  await page.getByTestId("note-content-input").fill(text)
  // Lets the work caused by typing settle, so that only the saving is timed.
  await page.waitForTimeout(1500)
  const shown = await page.evaluate(async (text) => {
    const start = performance.now()
    document.querySelector<HTMLElement>("[data-testid=note-submit]")?.click()
    // The newest note comes first.
    while (document.querySelector("[data-testid=note-content]")?.textContent !== text) {
      // Looks again once a frame, which also leaves the page free to draw.
      await new Promise(requestAnimationFrame)
    }
    // The text is in the document by now; one more frame gives the browser time to paint it.
    await new Promise(requestAnimationFrame)
    return performance.now() - start
  }, text)
  await page.waitForTimeout(1500)
  return shown
}

async function fillLists(items: number): Promise<void> {
  const store = await window.openOrganizer()
  await store.legacy.startEmpty()
  // Due dates run from 60 days ago to almost 60 days ahead: of 1,000 tasks, number 0 is the oldest
  // and number 500 falls on the present.
  const start = Date.now() - 60 * 86_400_000
  // All items share one transaction, and each call is given `tx` to take part in it.
  await store.transaction(async (tx) => {
    const label = await store.labels.create("Tent", tx)
    for (let item = 0; item < items; item++) {
      const due_at = new Date(start + (item / items) * 120 * 86_400_000)
      const place = { duration_min: 45, column_index: item % 4 }
      await store.tasks.create({ name: `Task ${item}`, description: "Water", due_at, ...place }, tx)
      const note = await store.notes.create({ content: `Note ${item}. EC 1.8, pH 5.9` }, tx)
      await store.labels.assign({ kind: "note", id: note.id }, label.id, tx)
    }
  })
}

async function load(page: Page, address: string): Promise<void> {
  await page.goto(address)
  // The address may have loaded before the script has set its function, and every later step calls
  // it.
  await page.waitForFunction(() => "openOrganizer" in window)
}

async function fill(items: number): Promise<void> {
  const store = await window.openOrganizer()
  await store.transaction(async (tx) => {
    for (let item = 0; item < items; item++) {
      // One task an hour: hours beyond 23 roll over into the following days, so item 25 is due at
      // 01:00 on the second day.
      const due_at = new Date(Date.UTC(2026, 0, 1, item))
      await store.tasks.create({ name: `Task ${item}`, description: "Water", due_at }, tx)
    }
  })
}

async function writeOften(writes: number): Promise<number[]> {
  // Opened before the loop, so the times hold only the adding. Each task is awaited before the
  // next starts.
  const store = await window.openOrganizer()
  const times: number[] = []
  for (let write = 0; write < writes; write++) {
    const start = performance.now()
    await store.tasks.create({ name: "New", description: "Water", due_at: new Date() })
    times.push(performance.now() - start)
  }
  return times
}
