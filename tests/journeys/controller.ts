/*
 * Changes settings of one controller and follows each through its stages: typed, stored by the
 * service, and reported back by the device. The service's control interface delays or refuses
 * these stages one at a time, while the page must name the right one. All steps share a page and a
 * device and run in order; the CO2 target of 950 from the first is what the next two expect to
 * find.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, signIn } from "../browser"
import {
  enter,
  fieldOf,
  openCard,
  openController,
  openTab,
  saveStatus,
  sentSettings,
} from "../controllerPage"
import { type ServiceControl, serviceAt } from "../service"

const DEVICE = "Flower tent"

/** A setting counts as saved when the service has it, and as done when the controller says so. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl })
  await signIn(page, baseUrl)
  await openController(page, baseUrl, DEVICE)

  await changesTheCo2Target(page, service, baseUrl)
  await saysWhenValuesMayBeOld(page, service)
  await saysWhenASaveFails(page, service)
  await savesASchedule(page, service)
  await appliesAPreset(page, service)
}

/**
 * Appears between the service's receipt and the device's report, so its absence means that the
 * change has been carried out.
 */
const unconfirmed = (page: Page) =>
  page.getByText("The device has not confirmed your change yet", { exact: true })

async function changesTheCo2Target(page: Page, service: ServiceControl, baseUrl: string) {
  // With null the device doesn't confirm by itself, so the notice stays until the test reports the
  // value.
  await service.confirmAfter(DEVICE, null)
  await openTab(page, "co2")
  await fieldOf(page, "co2_setpoint").waitFor()
  // Clears what opening the page has sent, so the list below holds this change alone. One entry
  // with one key proves that nothing was sent twice and no other setting went along.
  await service.forgetRequests()
  await enter(page, "co2_setpoint", 950)
  await saveStatus(page, "saved")
  assert.deepEqual(await sentSettings(service), [{ co2_setpoint: 950 }])
  await unconfirmed(page).waitFor()

  // Gives the device back its quick confirmation, on which the later steps depend.
  await service.confirmAfter(DEVICE, 100)
  await service.changeAtDevice(DEVICE, { co2_setpoint: 950 })
  await unconfirmed(page).waitFor({ state: "detached" })
  // Opening the page again makes the value come from the service and not from what was left in the
  // field.
  await openController(page, baseUrl, DEVICE)
  await openTab(page, "co2")
  assert.equal(await fieldOf(page, "co2_setpoint").inputValue(), "950")
}

async function saysWhenValuesMayBeOld(page: Page, service: ServiceControl) {
  const warning = page.getByRole("tabpanel").getByText("may have changed")
  // Only reading fails, and the test does nothing to start it: the page must look again by itself.
  // The fault lasts until clearFaults.
  await service.fault({ path: "/setpoint", method: "GET", status: 500 })
  await warning.waitFor()
  assert.equal(await fieldOf(page, "co2_setpoint").inputValue(), "950")
  await service.clearFaults()
  await warning.waitFor({ state: "detached" })
}

async function saysWhenASaveFails(page: Page, service: ServiceControl) {
  await service.fault({ path: "/setpoint", method: "PUT", times: 1, status: 500 })
  await enter(page, "co2_setpoint", 1000)
  await page.getByText(/^Save failed: /).waitFor()
  await saveStatus(page, "error")
  // The field has 1000 while the service keeps 950, and that is the value which Discard must bring
  // back.
  assert.equal((await service.device(DEVICE)).targets.co2_setpoint, 950)
  await page.getByRole("button", { name: "Close", exact: true }).click()
  // Closing with an unsaved value asks first; staying leaves the value there to be discarded on
  // purpose.
  await page.getByRole("button", { name: "Stay here" }).click()
  await page.getByRole("button", { name: "Discard", exact: true }).click()
  assert.equal(await fieldOf(page, "co2_setpoint").inputValue(), "950")
}

async function savesASchedule(page: Page, service: ServiceControl) {
  await openTab(page, "exits")
  await page.getByRole("button", { name: /Drip pump/ }).click()
  const start = page.locator("#timer-1-start")
  const status = (name: string) =>
    page.locator(`[data-testid="timer-status"][data-status="${name}"]`).waitFor()
  await start.fill("07:15")
  await start.blur()
  await status("dirty")
  // Makes the next command end without effect, so it must be set before Save is clicked.
  await service.nextCommands(DEVICE, "superseded")
  await page.getByRole("button", { name: "Save", exact: true }).click()
  await status("error")
  // The typed time outlives the failure, and the second Save needs no new input.
  assert.equal(await start.inputValue(), "07:15")

  await page.getByRole("button", { name: "Save", exact: true }).click()
  await status("applied")
  const { reported } = await service.device(DEVICE)
  // The device keeps hour and minute as separate numbers: 07:15 becomes 7 and 15.
  assert.deepEqual([reported.exit4_t1_on_h, reported.exit4_t1_on_m], [7, 15])
}

async function appliesAPreset(page: Page, service: ServiceControl) {
  await openTab(page, "general")
  await openCard(page, "Presets (scenes)")
  await page.getByLabel("New preset name").fill("Late bloom")
  await page.keyboard.press("Enter")
  // Finds the row anew at each use, so it still works after the tabs have been changed.
  const row = page.locator("[data-preset]", { hasText: "Late bloom" })
  // A new preset holds the present settings, so it is in use from the start.
  await row.getByText("In use").waitFor()

  await openTab(page, "fan")
  await fieldOf(page, "fan_temp_day").waitFor()
  // These changes move the controller away from the preset, which must then be marked as modified.
  await enter(page, "fan_temp_day", 30)
  await enter(page, "fan_hum_day", 40)
  await enter(page, "exh_max_day", 77)
  await saveStatus(page, "saved")
  // The device must have reported 30 before the preset is applied. Otherwise the last check, that
  // it isn't 30, could pass without the preset doing anything.
  await unconfirmed(page).waitFor({ state: "detached" })

  await openTab(page, "general")
  await openCard(page, "Presets (scenes)")
  await row.getByText("Modified").waitFor()
  await row.getByRole("button", { name: "Preview" }).click()
  await openTab(page, "fan")
  const preview = page.getByTestId("preset-preview-fan")
  // The preview shows the preset's own value in place of the present 30, and can't be edited.
  assert.notEqual(await preview.locator('[name="fan_temp_day"]').inputValue(), "30")
  assert.equal(await preview.locator('[name="fan_temp_day"]').isDisabled(), true)
  await page.getByTestId("preset-apply-selected").click()

  await openTab(page, "general")
  await openCard(page, "Presets (scenes)")
  await row.getByText("In use").waitFor()
  // Reads what the device reports and not what it was asked for, so the preset has really arrived
  // there.
  assert.notEqual((await service.device(DEVICE)).reported.fan_temp_day, 30)
}
