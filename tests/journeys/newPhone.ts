import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { addTask, createArea } from "../areasPage"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"

const TASK = "Feed the flower tent"

/** A phone is lost in June. Its successor gets back what the service and the grower's copy hold. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const lost = await openPhone(browser, baseUrl)
  await chooseDarkTheme(lost, baseUrl)
  await lost.goto(`${baseUrl}/rooms`)
  await createArea(lost, "North tent")
  await planFeeding(lost)
  const copy = await saveCopy(lost, baseUrl)
  await lost.context().close()

  const found = await openPhone(browser, baseUrl)
  await found.waitForFunction(() => document.documentElement.classList.contains("dark"))
  await found.goto(`${baseUrl}/devices`)
  await found.getByText("Flower tent").first().waitFor()
  await restore(found, baseUrl, copy)
  await found.context().close()
}

async function openPhone(browser: Browser, baseUrl: string): Promise<Page> {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true, locale: "en-GB" })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  return page
}

async function chooseDarkTheme(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/settings?section=general`)
  await page.getByRole("combobox", { name: "Appearance" }).click()
  const saved = page.waitForResponse(
    (answer) => answer.url().endsWith("/user/preferences") && answer.request().method() === "PATCH",
  )
  await page.getByRole("option", { name: "Dark" }).click()
  assert.ok((await saved).ok())
}

async function planFeeding(page: Page) {
  await page.getByTestId("room-card-enter-canvas").click()
  await addTask(page, TASK, new Date(Date.now() + 86_400_000))
}

/** The file in the phone's Documents folder, which the grower had put elsewhere in time. */
async function saveCopy(page: Page, baseUrl: string): Promise<string> {
  await openPrivacySheet(page, baseUrl)
  await page.getByTestId("privacy-export-button").click()
  await page.getByTestId("privacy-exported").waitFor()
  return page.evaluate(() => {
    const written = window.fakePhone.callsOf("Filesystem", "writeFile") as { data: string }[]
    return written.at(-1)!.data
  })
}

async function openPrivacySheet(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/organizer`)
  await page.getByTestId("legacy-empty").click()
  await page.getByTestId("organizer-privacy-open").click()
  await page.getByTestId("privacy-counts").waitFor()
}

async function restore(page: Page, baseUrl: string, copy: string) {
  await openPrivacySheet(page, baseUrl)
  await page.getByTestId("privacy-restore-input").setInputFiles({
    name: "caldrimo-organizer.json",
    mimeType: "application/json",
    buffer: Buffer.from(copy),
  })
  // The new phone doesn't have the area that the task was for.
  await page.getByTestId("privacy-restore-without-areas").click()
  await page.getByTestId("privacy-restored").getByText("1 task, 0 events, 0 notes").waitFor()
  await page.getByTestId("privacy-reminders-toggle").click()
  await page.waitForFunction(
    () => window.fakePhone.callsOf("LocalNotifications", "schedule").length > 0,
  )
  await page.keyboard.press("Escape")
  await page.getByTestId("organizer-tab-tasks").click()
  await page.getByTestId("task-card").getByText(TASK).waitFor()
}
