import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import { serviceAt } from "../service"

const DEVICE = "Flower tent"

/** The first screen after signing in: all is well at a glance, and a tap changes something. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  // With motion the pager goes on to the next device by itself.
  await page.emulateMedia({ reducedMotion: "reduce" })
  await signIn(page, baseUrl)
  await createArea(page, baseUrl, "North tent", "2d")
  await assignDevice(page)
  await showsAreaAndTrends(page, baseUrl)
  await switchesRelay(page, baseUrl)
  await opensAlarm(page)
  await keepsLastValues(page, baseUrl)
  await page.context().close()

  await showsRoomFromEditor(browser, baseUrl)
}

const cardOf = (page: Page, name: string) =>
  page.getByTestId("ov2-device-card").filter({ hasText: name }).first()

async function createArea(page: Page, baseUrl: string, name: string, mode: string) {
  await page.goto(`${baseUrl}/rooms`)
  await page.getByTestId("rooms-create-room").click()
  await page.getByLabel("Area name").fill(name)
  await page.getByTestId(`room-mode-${mode}`).click()
  await page.getByRole("button", { name: "Create", exact: true }).click()
  await page.getByTestId("room-card-enter-canvas").click()
}

async function assignDevice(page: Page) {
  await page.getByTestId("area-board-edit").click()
  await page.getByRole("switch", { name: DEVICE, exact: true }).click()
  await page.getByTestId("area-board-device-count").getByText("1 device").waitFor()
}

async function showsAreaAndTrends(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/overview`)
  await page.getByTestId("ov2-stage-linked").getByText(`Area of ${DEVICE}`).waitFor()
  assert.equal(await page.getByTestId("ov2-stage-room").textContent(), "North tent")
  const card = cardOf(page, DEVICE)
  await card.getByTestId("ov2-metric-co2").getByText(/\d/).first().waitFor()
  await card.locator("[data-testid=ov2-spark-temp][data-drawn=true]").waitFor()
}

async function switchesRelay(page: Page, baseUrl: string) {
  const service = serviceAt(baseUrl)
  const card = cardOf(page, DEVICE)
  const relay = card.getByTestId("ov2-relay-2")
  // It can be switched once its state and its profile are known.
  await relay.click({ trial: true })
  const wasOn = (await relay.getAttribute("data-state")) === "on"
  await relay.click()
  await card.locator(`[data-testid=ov2-relay-2][data-state=${wasOn ? "off" : "on"}]`).waitFor()
  assert.equal((await service.device(DEVICE)).relays[1], !wasOn, "the controller has switched")
}

async function opensAlarm(page: Page) {
  await page.getByTestId("ov2-alarms-card").click()
  await page.locator("[data-testid^=ov2-global-alarm-]").first().click()
  await page
    .getByRole("dialog")
    .getByText(/^Active, thresholds and history for/)
    .waitFor()
  await page.keyboard.press("Escape")
}

async function keepsLastValues(page: Page, baseUrl: string) {
  await page.route(/\/(api|ws)\//, (route) => route.abort())
  await page.routeWebSocket(/./, (socket) => socket.close())
  await page.goto(`${baseUrl}/overview`)
  const card = cardOf(page, DEVICE)
  await card.getByTestId("ov2-metric-temp").getByText(/\d/).first().waitFor()
  await card
    .getByTestId("ov2-state")
    .getByText(/^\d+ (s|min)$/)
    .waitFor()
  await page.getByTestId("ov2-alarms-status").getByText("Could not load alarms").waitFor()
}

async function showsRoomFromEditor(browser: Browser, baseUrl: string) {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  await createArea(page, baseUrl, "Tent in 3D", "3d")
  const stored = layoutStored(page)
  await page.getByTestId("area-board-open-spatial").click()
  // The model is there before the layout is stored, half a second later.
  await stored
  await page.goto(`${baseUrl}/overview`)
  await page.getByTestId("stage-model-view").locator("canvas").waitFor()
  await context.close()
}

/** On the phone's own database, whose transactions end with a call of their own. */
function layoutStored(page: Page) {
  let isWritten = false
  return page.waitForResponse((answer) => {
    const call = answer.request().postData() ?? ""
    isWritten ||= call.includes("layout_json = ?")
    return isWritten && call.includes("COMMIT")
  })
}
