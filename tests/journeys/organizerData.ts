import assert from "node:assert/strict"
import type { Browser, BrowserContext, Page } from "playwright-core"
import { withOwnProfile } from "../bench/signedIn"
import { servePage } from "../bundlePage"

const NOTES = 5000
const KILLS = 6
/** Written in one transaction: half of them must never be there. */
const AT_ONCE = 5

/** Nothing that was said to be kept is lost, and a copy brings everything back elsewhere. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const address = `${baseUrl}/organizer-data/`
  const copy = await withOwnProfile((context) => useAndCopy(context, address))

  const elsewhere = await browser.newContext()
  await servePage(elsewhere, address, "tests/pages/organizer.ts")
  const restored = await openTab(elsewhere, address)
  await restored.evaluate(async (text) => {
    await window.restoreOrganizer(await window.openOrganizer(), text, {})
  }, copy.text)
  assert.deepEqual((await exportCopy(restored)).digests, copy.digests)
  await elsewhere.close()
}

async function useAndCopy(context: BrowserContext, address: string) {
  await servePage(context, address, "tests/pages/organizer.ts")
  const kept = await writeWhileKilled(context, address)
  const [first, second] = await Promise.all([openTab(context, address), openTab(context, address)])
  await Promise.all([writeTasks(first, "first"), writeTasks(second, "second")])
  await first.reload()
  await first.waitForFunction(() => "openOrganizer" in window)
  const { notes, tasks } = await readAll(first)
  assert.deepEqual(
    kept.filter((note) => !notes.has(note)),
    [],
    "acknowledged notes are missing",
  )
  assert.equal(notes.size % AT_ONCE, 0, "half a transaction was kept")
  assert.deepEqual(tasks, { first: 20, second: 20 })

  return exportCopy(first)
}

async function openTab(context: BrowserContext, address: string): Promise<Page> {
  const page = await context.newPage()
  await page.goto(address)
  await page.waitForFunction(() => "openOrganizer" in window)
  return page
}

/** Gives the notes whose writing was acknowledged, some of them an instant before a crash. */
async function writeWhileKilled(context: BrowserContext, address: string): Promise<string[]> {
  const kept: string[] = []
  let heard = () => {}
  await context.exposeFunction("acknowledge", (notes: string[]) => {
    kept.push(...notes)
    heard()
  })
  for (let round = 0; kept.length < NOTES; round++) {
    const page = await openTab(context, address)
    const killAt =
      round < KILLS ? kept.length + 1 + Math.floor((Math.random() * NOTES) / KILLS) : NOTES
    const reached = new Promise<void>((resolve) => {
      heard = () => {
        if (kept.length >= Math.min(killAt, NOTES)) resolve()
      }
    })
    const writing = page.evaluate(writeNotes, [round, NOTES - kept.length, AT_ONCE] as const)
    await Promise.race([reached, writing.catch(() => undefined)])
    await page.goto("chrome://crash").catch(() => undefined)
    await writing.catch(() => undefined)
    await page.close()
  }
  return kept
}

async function writeNotes([round, count, atOnce]: readonly number[]): Promise<void> {
  const { acknowledge } = window as unknown as { acknowledge(notes: string[]): Promise<void> }
  const store = await window.openOrganizer()
  for (let first = 0; first < count!; first += atOnce!) {
    const notes = Array.from({ length: atOnce! }, (_, index) => `${round}/${first + index}`)
    await store.transaction(async (tx) => {
      for (const content of notes) await store.notes.create({ content }, tx)
    })
    void acknowledge(notes)
  }
}

function writeTasks(page: Page, name: string): Promise<void> {
  return page.evaluate(async (name) => {
    const store = await window.openOrganizer()
    for (let day = 1; day <= 20; day++) {
      const due_at = new Date(Date.UTC(2026, 0, day))
      await store.tasks.create({ name, description: "Water", due_at })
    }
    await store.reminders.alignWithItems()
  }, name)
}

async function readAll(page: Page) {
  const { notes, tasks } = await page.evaluate(async () => {
    const store = await window.openOrganizer()
    return {
      notes: (await store.notes.list()).map(({ content }) => content),
      tasks: (await store.tasks.list()).map(({ name }) => name),
    }
  })
  const count = (wanted: string) => tasks.filter((name) => name === wanted).length
  return { notes: new Set(notes), tasks: { first: count("first"), second: count("second") } }
}

/** Reminders get new numbers on every device; all other digests must agree. */
function exportCopy(page: Page) {
  return page.evaluate(async () => {
    const { text, bundle } = await (await window.openOrganizer()).lifecycle.exportData()
    const { reminders, ...tables } = bundle.manifest.tables
    return {
      text,
      digests: { ...tables, reminders: reminders.rows, scope: bundle.manifest.scopeRowSha256 },
    }
  })
}
