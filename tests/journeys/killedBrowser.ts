import assert from "node:assert/strict"
import type { Browser, BrowserContext, Page } from "playwright-core"
import { DEMO, DESK, signIn, signOut } from "../browser"
import { killableBrowser } from "../killableBrowser"
import { serviceAt } from "../service"

const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }

/** Whoever signed out stays signed out, however the browser ends; nobody else is signed out by it. */
export async function run(_browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  // The service would refuse the old session's token, and with that end it.
  const withoutService = () => service.fault({ path: "/api/v1", status: 503 })
  const chromium = await killableBrowser()
  const start = async () => open(await chromium.start(), baseUrl)
  const startSignedIn = async () => {
    await chromium.quit()
    const page = await start()
    await page.waitForURL(/overview/)
    assert.equal((await sessionUser(page))?.email, DEMO.email)
    return page
  }
  try {
    await signIn(await start(), baseUrl)

    await signOut(await startSignedIn(), baseUrl)
    await chromium.kill()
    await withoutService()
    const page = await start()
    await page.waitForURL(/welcome/)
    assert.equal(await sessionUser(page), null)

    await service.clearFaults()
    await signIn(page, baseUrl)
    const next = await startSignedIn()
    await signOut(next, baseUrl)
    await signIn(next, baseUrl, NEIGHBOUR)
    await chromium.kill()
    await withoutService()
    const last = await start()
    await last.waitForURL(/welcome|overview/)
    assert.notEqual((await sessionUser(last))?.email, DEMO.email)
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
