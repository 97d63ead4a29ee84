import assert from "node:assert/strict"
import type { Browser, BrowserContext, Page } from "playwright-core"
import { PATIENCE_MS } from "../browser"
import { servePage } from "../bundlePage"

/** Two tabs share one local database; one is hidden, and one killed in the middle of a transaction. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const context = await browser.newContext()
  const address = `${baseUrl}/two-tabs/`
  await servePage(context, address, "tests/pages/localDatabase.ts")

  const [first, second] = await Promise.all([openTab(context, address), openTab(context, address)])
  await Promise.all([writeNotes(first, "first", 8), writeNotes(second, "second", 8)])
  assert.deepEqual(await countNotes(second), { first: 8, second: 8 })
  await letsGoWhileHidden(second, first)

  await leaveTransactionOpen(first)
  await first.goto("chrome://crash").catch(() => undefined)
  await writeNotes(second, "second", 1)
  assert.deepEqual(await countNotes(second), { first: 8, second: 9 })

  const third = await openTab(context, address)
  assert.deepEqual(await countNotes(third), { first: 8, second: 9 })
  assert.equal(await checkIntegrity(third), "ok")
  await context.close()
}

async function openTab(context: BrowserContext, address: string): Promise<Page> {
  const page = await context.newPage()
  await page.goto(address)
  await page.waitForFunction(() => "openTestStore" in window)
  return page
}

/** A browser may stop a hidden tab, which then hears nobody ask for the database. */
async function letsGoWhileHidden(tab: Page, other: Page): Promise<void> {
  await tab.evaluate(() => {
    Object.defineProperty(document, "hidden", { value: true })
    document.dispatchEvent(new Event("visibilitychange"))
  })
  await countNotes(tab)
  await other.evaluate(
    (limit) =>
      navigator.locks.request("caldrimo-sqlite", { signal: AbortSignal.timeout(limit) }, () => {}),
    PATIENCE_MS,
  )
}

function writeNotes(page: Page, tab: string, count: number): Promise<void> {
  return page.evaluate(
    async ([tab, count]) => {
      const db = await window.openTestStore()
      for (let note = 0; note < count; note++) {
        await db.transaction(async (tx) => {
          await tx.run("INSERT INTO notes (tab, body) VALUES (?, ?)", [tab, "kept"])
        })
      }
    },
    [tab, count] as const,
  )
}

async function countNotes(page: Page): Promise<Record<string, number>> {
  const rows = await page.evaluate(async () =>
    (await window.openTestStore()).all<{ tab: string; notes: number }>(
      "SELECT tab, count(*) AS notes FROM notes WHERE body = 'kept' GROUP BY tab",
    ),
  )
  return Object.fromEntries(rows.map(({ tab, notes }) => [tab, notes]))
}

/** Changes more than SQLite keeps in memory, so that half of it is in the file already. */
function leaveTransactionOpen(page: Page): Promise<void> {
  return page.evaluate(async () => {
    const db = await window.openTestStore()
    await db.run("PRAGMA cache_size = 10")
    await new Promise<void>((changed) => {
      void db.transaction(async (tx) => {
        await tx.run("UPDATE notes SET body = 'half done'")
        await tx.run(
          "WITH RECURSIVE n(i) AS (SELECT 1 UNION ALL SELECT i + 1 FROM n WHERE i < 500) " +
            "INSERT INTO notes (tab, body) SELECT 'first', hex(randomblob(2000)) FROM n",
        )
        changed()
        await new Promise(() => undefined)
      })
    })
  })
}

function checkIntegrity(page: Page): Promise<unknown> {
  return page.evaluate(
    async () =>
      (await (await window.openTestStore()).all("PRAGMA integrity_check"))[0]?.integrity_check,
  )
}
