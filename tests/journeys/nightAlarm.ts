import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import { serviceAt } from "../service"

const DEVICE = "Veg room"
const NOTE = "The fan hums at night"
const MESSAGE = "Too warm: 34.2 (limit 33)"

/** Called by a push while writing: a tap on it, the cause, an acknowledgement, and back to sleep. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const context = await browser.newContext({
    viewport: PHONE,
    hasTouch: true,
    colorScheme: "dark",
    reducedMotion: "reduce",
    locale: "en-GB",
  })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  const note = await writeNote(page, baseUrl)

  await service.changeAtDevice(DEVICE, { alarm_t1_max_on: true })
  await service.setReadings(DEVICE, { temperature: 34.2 })
  await service.notify({ level: "critical", title: `${DEVICE} is too warm`, body: MESSAGE })
  await emit(page, "FirebaseMessaging", "notificationReceived", {
    notification: { data: { level: "critical" } },
  })
  await page.waitForFunction(
    (message) =>
      JSON.stringify(window.fakePhone.callsOf("LocalNotifications", "schedule")).includes(message),
    MESSAGE,
  )
  const question = page.getByTestId("unsaved-confirm")
  await emit(page, "LocalNotifications", "localNotificationActionPerformed")
  await question.getByRole("button", { name: "Cancel" }).tap()
  await question.waitFor({ state: "detached" })
  assert.equal(await note.inputValue(), NOTE, "a tapped alarm doesn't take the note away")
  await emit(page, "LocalNotifications", "localNotificationActionPerformed")
  await question.getByRole("button", { name: "Close" }).tap()

  await page.getByTestId("ov2-alarms-card").click()
  await page.getByRole("button", { name: MESSAGE }).click()
  const alarm = page.getByRole("listitem").filter({ hasText: MESSAGE })
  await alarm.getByRole("button", { name: "Ack" }).click()
  await alarm.getByText("Alarm acknowledged").waitFor()

  await emit(page, "App", "backButton", { canGoBack: true })
  await page.getByRole("dialog").waitFor({ state: "detached" })
  assert.match(page.url(), /overview/, "the back button closes the alarms, not the screen")
  await context.close()
}

async function writeNote(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/organizer`)
  await page.getByTestId("legacy-empty").click()
  await page.getByTestId("organizer-tab-notes").click()
  await page.getByTestId("add-note-btn").click()
  const content = page.getByTestId("note-content-input")
  await content.fill(NOTE)
  return content
}

function emit(page: Page, plugin: string, event: string, data?: unknown) {
  return page.evaluate(([plugin, event, data]) => window.fakePhone.emit(plugin, event, data), [
    plugin,
    event,
    data,
  ] as const)
}
