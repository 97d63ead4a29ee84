import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"

/** What didn't load for want of a connection comes with "Try again", without starting the app anew. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  await signsInAfterUpdate(browser, baseUrl)
  const page = await openPage(browser, { url: baseUrl })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)
  await page.getByTestId("rooms-create-room").click()
  await page.getByTestId("create-room-dialog").getByRole("textbox").first().fill("North tent")
  await page.getByRole("button", { name: "Create", exact: true }).click()
  const edit = page.getByTestId("area-board-edit-plan")
  const enter = page.getByTestId("room-card-enter-canvas")
  await edit.or(enter).first().waitFor()
  if (!(await edit.isVisible())) await enter.click()
  await page.evaluate(() => Object.assign(window, { isSamePage: true }))

  await failsAtFirst(page, /RoomCanvas/, () => edit.click())
  await page.getByTestId("canvas-toolbar").waitFor()
  await page.getByTestId("room-canvas-back").click()

  await page.getByTestId("area-board-back").click()
  const settings = page.getByRole("navigation").getByText("Settings", { exact: true })
  await failsAtFirst(page, /SettingsPage/, () => settings.click())
  await page.getByTestId("settings-row-general").click()
  const language = page.getByRole("combobox", { name: "Language" })
  await language.click()

  const isItalian = /\/it-.*\.js/
  await page.route(isItalian, (route) => route.abort())
  await Promise.all([
    page.waitForEvent("requestfailed", (request) => isItalian.test(request.url())),
    page.getByRole("option", { name: "Italiano" }).click(),
  ])
  await page.unroute(isItalian)
  await page.evaluate(() => window.dispatchEvent(new Event("online")))
  await page.getByRole("navigation").getByText("Impostazioni", { exact: true }).waitFor()

  await findsNewVersion(page, baseUrl)
  await opensDatabasesLater(page, baseUrl)
}

/** The server has replaced the app, and with it the files that an open tab hasn't loaded yet. */
async function findsNewVersion(page: Page, baseUrl: string): Promise<void> {
  const file = /HistoryPage/
  const front = `${baseUrl}/`
  const again = page.getByRole("alert").getByRole("button")
  const frontIs = (title: string, meanwhile?: () => Promise<void>) =>
    replaceFront(page, front, title, meanwhile)
  await page.route(file, (route) => route.abort())
  await page.getByRole("navigation").getByText("Cronologia", { exact: true }).click()

  await frontIs("Welcome to our hotel")
  await Promise.all([page.waitForResponse(front), again.click()])
  await again.waitFor()
  await frontIs("Caldrimo", () => page.unroute(file))
  await Promise.all([
    page.waitForEvent("requestfailed", (request) => file.test(request.url())),
    page.evaluate(() => window.dispatchEvent(new Event("online"))),
  ])
  await again.waitFor()
  assert.ok(await page.evaluate(() => "isSamePage" in window), "only a press loads the app anew")

  await again.click()
  await page.waitForFunction(() => !("isSamePage" in window))
  await page.getByTestId("history-page").waitFor()
  await page.unroute(front)
}

function replaceFront(page: Page, front: string, title: string, meanwhile = async () => {}) {
  return page.route(front, async (route) => {
    await meanwhile()
    const body = `<title>${title}</title><script type="module" src="/start-2.js"></script>`
    await route.fulfill({ contentType: "text/html", body })
  })
}

/** Areas and the organizer need a file that a page open at the sign-in hasn't loaded yet. */
async function signsInAfterUpdate(browser: Browser, baseUrl: string): Promise<void> {
  const file = /startServices/
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await page.route(file, (route) => route.abort())
  await signIn(page, baseUrl)
  await page.getByRole("navigation").getByText("Areas", { exact: true }).click()
  const again = page.getByRole("button", { name: "Try again" })
  await again.waitFor()
  await replaceFront(page, `${baseUrl}/`, "Caldrimo", () => page.unroute(file))
  await again.click()
  await page.getByTestId("rooms-create-room").waitFor()
}

async function opensDatabasesLater(page: Page, baseUrl: string): Promise<void> {
  const database = /sqliteWorker/
  await page.context().route(database, (route) => route.abort())
  await page.goto(`${baseUrl}/organizer`)
  const again = page.getByTestId("organizer-retry")
  await again.waitFor()
  await page.context().unroute(database)
  await again.click()
  await page.getByTestId("organizer-legacy-transition").waitFor()
}

async function failsAtFirst(page: Page, file: RegExp, open: () => Promise<void>): Promise<void> {
  await page.route(file, (route) => route.abort())
  await open()
  const again = page.getByRole("button", { name: "Try again" })
  await Promise.all([
    page.waitForEvent("requestfailed", (request) => file.test(request.url())),
    again.click(),
  ])
  await again.waitFor()
  await page.unroute(file)
  await again.click()
}
