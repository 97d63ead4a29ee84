import assert from "node:assert/strict"
import type { Browser, BrowserContext, Page } from "playwright-core"
import { DEMO, DESK, PATIENCE_MS, signIn, signOut } from "../browser"
import { killableBrowser } from "../killableBrowser"
import { serviceAt } from "../service"

const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }

/** Whoever signed in or out stays so, however the browser ends; nobody else is signed out by it. */
export async function run(_browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  // The service would refuse the old session's token, and with that end it.
  const withoutService = () => service.fault({ path: "/api/v1", status: 503 })
  const chromium = await killableBrowser()
  const start = async () => open(await chromium.start(), baseUrl)
  const startSignedIn = async ({ email } = DEMO) => {
    const page = await start()
    await page.waitForURL(/overview/)
    assert.equal((await sessionUser(page))?.email, email)
    return page
  }
  try {
    const first = await start()
    await signIn(first, baseUrl)
    assert.ok((await lastChange(first)).session)
    await chromium.kill()
    await withoutService()
    await startSignedIn()
    await service.clearFaults()

    await chromium.quit()
    const leaving = await startSignedIn()
    await signOut(leaving, baseUrl)
    assert.equal((await lastChange(leaving)).session, undefined, "no token outlives its session")
    await chromium.kill()
    await withoutService()
    const page = await start()
    await page.waitForURL(/welcome/)
    assert.equal(await sessionUser(page), null)

    await service.clearFaults()
    await signIn(page, baseUrl)
    await chromium.quit()
    const next = await startSignedIn()
    await signOut(next, baseUrl)
    await signIn(next, baseUrl, NEIGHBOUR)
    await lastChange(next)
    await chromium.kill()
    await withoutService()
    await startSignedIn(NEIGHBOUR)
  } finally {
    await chromium.remove()
  }
}

async function open(context: BrowserContext, baseUrl: string): Promise<Page> {
  const page = await context.newPage()
  await page.setViewportSize(DESK)
  await page.goto(baseUrl)
  return page
}

const sessionUser = (page: Page) =>
  page.evaluate(() => JSON.parse(localStorage.getItem("caldrimo-auth-storage") ?? "{}").state?.user)

/** What the browser has written at once; waits for what is being written. */
const lastChange = (page: Page) =>
  page.evaluate(
    (patience) =>
      new Promise<{ session?: object }>((resolve, reject) => {
        setTimeout(() => reject(new Error("caldrimo-session doesn't answer")), patience)
        const opening = indexedDB.open("caldrimo-session")
        opening.onerror = reject
        opening.onsuccess = () => {
          const entries = opening.result.transaction("entries").objectStore("entries")
          entries.get("last").onsuccess = ({ target }) => resolve((target as IDBRequest).result)
        }
      }),
    PATIENCE_MS,
  )
