import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { addTask, createArea, placeDevice } from "../areasPage"
import { PHONE, signIn } from "../browser"
import { enter, openController, openTab, saveStatus } from "../controllerPage"
import { installHost } from "../hosts/installHost"
import { chooseNetwork, reachController } from "../newControllerPage"
import { serviceAt } from "../service"

const AREA = "First tent"

/** A grow from the controller's box to the harvest, on one phone. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true, locale: "en-GB" })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)

  const controller = await unpackController(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)
  await createArea(page, AREA)
  await placeDevice(page, AREA, controller)
  await addTask(page, "Harvest")

  await openController(page, baseUrl, controller)
  await openTab(page, "co2")
  await enter(page, "co2_setpoint", 950)
  await saveStatus(page, "saved")
  assert.equal((await serviceAt(baseUrl).device(controller)).targets.co2_setpoint, 950)

  await growsAtHome(page, baseUrl, controller)
  await harvest(page, baseUrl)
  await context.close()
}

/** Gives the name under which the controller is listed. */
async function unpackController(page: Page, baseUrl: string): Promise<string> {
  await page.goto(`${baseUrl}/devices`)
  await page.getByRole("button", { name: "Add device" }).first().click()
  await reachController(page)
  await chooseNetwork(page, "sunflowers")
  await page.waitForURL("**/devices", { timeout: 60_000 })
  const card = page.getByTestId("device-card-CAL-7C9EBD10F0A1")
  await card.getByTestId("device-card-metric-co2").getByText(/\d{3}/).waitFor()
  return (await serviceAt(baseUrl).call<{ name: string }>("GET", "/devices/CAL-7C9EBD10F0A1")).name
}

async function growsAtHome(page: Page, baseUrl: string, controller: string) {
  await page.goto(`${baseUrl}/overview`)
  await page.getByTestId("ov2-stage-room").getByText(AREA).waitFor()
  await page
    .getByRole("tab", { name: /Device/ })
    .last()
    .click()
  const card = page.getByTestId("ov2-device-card").filter({ hasText: controller }).first()
  await serviceAt(baseUrl).setReadings(controller, { co2_ppm: 948 })
  await card.getByTestId("ov2-metric-co2").getByText("948").waitFor()
}

async function harvest(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/organizer`)
  await page.getByTestId("legacy-empty").click()
  await page.getByTestId("organizer-tab-tasks").click()
  await page.getByTestId("task-toggle").click()
  await page.getByTestId("task-status-badge").getByText("Completed").waitFor()
  await page.getByTestId("organizer-tab-notes").click()
  await page.getByTestId("add-note-btn").click()
  await page.getByTestId("note-content-input").fill("412 g dry from four plants")
  await page.getByTestId("note-submit").click()
  await page.getByTestId("note-card").getByText("412 g").waitFor()
}
