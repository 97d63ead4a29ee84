import assert from "node:assert/strict"
import type { Browser, Page, Request } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"
import { type ServiceControl, serviceAt } from "../service"
import { centreOf, stroke } from "../touch"

const TENT = { name: "Flower tent", messagingId: "CAL-7C9EBD10A1F2" }
const SHELF = "CAL-A0B7650E1122"

/** What a grower sees and switches is what the controllers say. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/devices`)

  await followsReadings(page, service)
  await keepsDevices(page, service)
  await acknowledgesAlarm(page, service)
  await setsHumidityLimit(page, service)
  await renamesAndSwitches(page, service)
  await feedsTwoTabs(page, service, baseUrl)
  await noticesSilence(page, service, baseUrl)
  await showsSmallScreen(browser, baseUrl)
}

const cardOf = (page: Page, messagingId = TENT.messagingId) =>
  page.getByTestId(`device-card-${messagingId}`)

const statusOf = (page: Page, status: string) =>
  page
    .locator(`[data-testid=device-card-${TENT.messagingId}][data-status=${status}]`)
    .waitFor({ state: "attached" })

async function followsReadings(page: Page, service: ServiceControl) {
  const co2 = cardOf(page).getByTestId("device-card-metric-co2")
  // Only cards on the screen follow their readings.
  await co2.scrollIntoViewIfNeeded()
  await co2.getByText(/\d{3}/).waitFor()
  await cardOf(page).locator('[data-testid="device-card-state"] .bg-leaf').waitFor()
  await service.setReadings(TENT.name, { co2_ppm: 1337 })
  // It takes a fraction of a second; without the connection it would be a minute.
  await co2.getByText("1337").waitFor({ timeout: 25_000 })
}

/** A list that can't be read again for a while must not hide the plants. */
async function keepsDevices(page: Page, service: ServiceControl) {
  await service.fault({ path: "/devices/mvp", status: 500 })
  await page.getByRole("alert").filter({ hasText: "Error loading devices" }).waitFor()
  assert.ok(await cardOf(page).isVisible())
  await service.clearFaults()
  // The list also reads itself again, and may be quicker than the hand.
  const retry = page.getByRole("button", { name: "Retry" }).click({ timeout: 3000 })
  await retry.catch(() => undefined)
  await page.getByRole("alert").waitFor({ state: "detached" })
}

async function acknowledgesAlarm(page: Page, service: ServiceControl) {
  await service.setReadings(TENT.name, { temperature: 34 })
  await cardOf(page).getByRole("button", { name: "Alerts" }).click()
  const alarm = page.getByRole("listitem").filter({ hasText: "Too warm: 34" })
  await alarm.getByRole("button", { name: "Ack" }).click()
  // Seen isn't mended: it is still too warm.
  await alarm.getByText("Alarm acknowledged").waitFor()
  const { alarms } = await service.device(TENT.name)
  assert.ok(alarms.some((one) => one.active && one.acknowledged_at))
  await statusOf(page, "critical")
  await service.setReadings(TENT.name, {})
}

async function setsHumidityLimit(page: Page, service: ServiceControl) {
  await service.forgetRequests()
  await page.getByRole("tab", { name: "Telemetry" }).click()
  await page.getByRole("button", { name: "Show" }).nth(1).click()
  const limit = page.locator("input[name=alarm_hum_max]")
  await limit.fill("85")
  await limit.press("Enter")
  await page.getByText("General settings saved successfully").waitFor()
  const sent = (await service.requests("/setpoint")).filter(({ method }) => method === "PUT")
  assert.deepEqual(
    sent.map(({ body }) => body),
    [{ alarm_hum_max: 85 }],
  )
  await choosesWhoIsTold(page)
  const nextSaved = async () => {
    const isSave = (request: Request) =>
      request.method() === "PUT" && request.url().endsWith("/setpoint")
    return (await page.waitForRequest(isSave)).postDataJSON()
  }
  // Pressing a tab of the sheet takes the field away in the very moment in which it is left.
  const saved = nextSaved()
  await limit.fill("84")
  await page.getByRole("tab", { name: "History" }).click()
  assert.deepEqual(await saved, { alarm_hum_max: 84 })
  // A switch that still has the focus is saved when the sheet closes.
  await page.getByRole("tab", { name: "Telemetry" }).click()
  await page.getByRole("button", { name: "Show" }).nth(1).click()
  const switched = nextSaved()
  await page.getByTestId("alarm-threshold-hum-high").press("Space")
  await page.keyboard.press("Escape")
  assert.deepEqual(Object.keys(await switched), ["alarm_hum_max_on"])
}

/** Each change sends the whole trigger: none may undo the one before. */
async function choosesWhoIsTold(page: Page) {
  const nextChange = () => page.waitForRequest(/\/triggers\/alarm:hum$/)
  const [chosen] = await Promise.all([
    page.getByTestId("alarm-master-hum").selectOption({ index: 1 }),
    nextChange(),
  ])
  const [change] = await Promise.all([nextChange(), page.getByTestId("alarm-notify-hum").click()])
  assert.equal(change.postDataJSON().master_slug, chosen[0])
}

async function openExit(page: Page) {
  await cardOf(page).getByRole("button", { name: "dashboard" }).click()
  await page.getByRole("tab", { name: "Exits" }).click()
  await page.getByRole("button", { name: "Work light" }).click()
  return page.getByTestId("exit-2-manual-toggle")
}

async function renamesAndSwitches(page: Page, service: ServiceControl) {
  await cardOf(page).getByRole("button", { name: "Configure" }).click()
  await page.getByRole("menuitem", { name: "Rename" }).click()
  await page.getByRole("textbox", { name: "Name" }).fill("  Bloom tent ")
  await page.getByRole("textbox", { name: "Name" }).press("Enter")
  await cardOf(page).getByRole("heading", { name: "Bloom tent", exact: true }).waitFor()

  const relay = await openExit(page)
  // It can be switched once its state is known.
  await relay.click({ trial: true })
  const before = await relay.getAttribute("aria-pressed")
  await relay.click()
  const after = String(before !== "true")
  await page.locator(`[data-testid=exit-2-manual-toggle][aria-pressed=${after}]`).waitFor()
  await page.reload()
  await cardOf(page).getByRole("heading", { name: "Bloom tent", exact: true }).waitFor()
  await openExit(page)
  await page.locator(`[data-testid=exit-2-manual-toggle][aria-pressed=${after}]`).waitFor()
  assert.equal((await service.device(TENT.messagingId)).relays[1], after === "true")
}

/** Only one tab holds the dashboard's connection; whichever closes, the other stays live. */
async function feedsTwoTabs(page: Page, service: ServiceControl, baseUrl: string) {
  const open = async (tab: Page) => {
    // A tab in the background may be drawn too seldom for a click.
    await tab.bringToFront()
    await tab.goto(`${baseUrl}/devices`)
    await cardOf(tab, SHELF).getByRole("button", { name: "dashboard" }).click()
    await tab.getByRole("dialog").getByRole("heading", { name: "Watering" }).waitFor()
  }
  const shows = async (tab: Page, co2: number) => {
    await service.setReadings(SHELF, { co2_ppm: co2 })
    await tab.getByRole("dialog").getByText(String(co2)).waitFor()
  }
  // Without polling, only the connection can bring new values.
  await page.context().route(/\/(telemetry\/latest|output)$/, (route) => route.abort())
  // As a tab leaves it that crashed while it held the connection.
  const { id } = await service.device(SHELF)
  await page.evaluate((key) => localStorage.setItem(key, "tab-gone"), `ws-leader-${id}`)
  await open(page)
  const second = await page.context().newPage()
  await open(second)
  await shows(page, 1111)
  await shows(second, 1222)
  await page.reload()
  await shows(second, 1333)
  await open(page)
  await second.close()
  await shows(page, 1444)
}

async function noticesSilence(page: Page, service: ServiceControl, baseUrl: string) {
  await page.clock.install()
  await page.goto(`${baseUrl}/devices`)
  await statusOf(page, "online")
  await service.silence(TENT.messagingId)
  // With the page's clock alone ahead, the app would go by the service's.
  await service.letTimePass(70_000)
  await page.clock.fastForward(70_000)
  await statusOf(page, "offline")
  await cardOf(page).getByRole("heading").click()
  await page.getByText("Device offline").waitFor()
  await service.plugIn(TENT.messagingId)
  await statusOf(page, "online")
}

async function showsSmallScreen(browser: Browser, baseUrl: string) {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/devices`)
  await cardOf(page).waitFor()
  const isWiderThanScreen = await page.evaluate(
    () => document.documentElement.scrollWidth > window.innerWidth,
  )
  assert.equal(isWiderThanScreen, false)
  await closesMenuByTap(page)
}

/** What lies under the finger, which could switch a device, is not pressed. */
async function closesMenuByTap(page: Page) {
  const open = cardOf(page).getByRole("button", { name: "Open dashboard" })
  await open.scrollIntoViewIfNeeded()
  const from = await centreOf(open)
  const menu = page.getByRole("menu")
  const closeMenu = async (press: () => Promise<void>) => {
    await cardOf(page).getByRole("button", { name: "Configure" }).tap()
    await menu.waitFor()
    await press()
    await menu.waitFor({ state: "detached" })
  }
  await closeMenu(() => page.touchscreen.tap(from.x, from.y))
  assert.equal(await page.getByRole("dialog").count(), 0)
  await closeMenu(() => stroke(page, { from, by: {}, cancelled: true }))
  await open.tap()
  await page.getByRole("dialog").waitFor()
}
