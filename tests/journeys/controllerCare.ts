import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"
import { openCard, openController, openTab } from "../controllerPage"
import { type ServiceControl, serviceAt } from "../service"

const DEVICE = "Flower tent"
const OTHER = "Drying room"

/** Restart, firmware and presence: only what the controller itself says counts. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  page.on("dialog", (dialog) => dialog.accept())
  await signIn(page, baseUrl)
  await openController(page, baseUrl, DEVICE)
  await openTab(page, "general")

  await restarts(page, service)
  await updatesFirmware(page, service)
  await showsNothingOfItElsewhere(page, baseUrl)
  await goesOffline(page, service)
}

const connected = (page: Page, state: boolean) =>
  page
    .getByTestId("velkor-device-header")
    .locator(`[data-connected="${state}"]`)
    .waitFor({ timeout: 40_000 })

async function restarts(page: Page, service: ServiceControl) {
  await service.restartTakes(DEVICE, 35_000)
  await page.getByTestId("restart-device-btn").click()
  await page.getByText("Restart command sent").waitFor()
  await connected(page, false)
  await page.getByText("Waiting device to come back…").waitFor()
  await connected(page, true)
  await page.getByText("Device restarted successfully").waitFor()
}

async function updatesFirmware(page: Page, service: ServiceControl) {
  await openCard(page, "Update firmware")
  const update = async () => {
    await page.getByTestId("fw-update-now").click()
    await page.getByTestId("fw-confirm-yes").click()
    await page.getByTestId("fw-progress-modal").waitFor()
  }
  const outcome = (text: string) =>
    page.getByTestId("fw-progress-modal").getByText(text, { exact: true }).first().waitFor()

  await service.firmwareUpdate(DEVICE, "rolled_back", 200)
  await update()
  await outcome("Failed")
  await page.keyboard.press("Escape")

  await service.firmwareUpdate(DEVICE, "whole", 200)
  await update()
  assert.equal(
    await page.getByTestId("fw-progress-modal").getByText("Failed").count(),
    0,
    "the earlier attempt doesn't show",
  )
  await page.getByTestId("fw-update-now").waitFor({ state: "detached" })
  await outcome("100%")
  await page.keyboard.press("Escape")
}

async function showsNothingOfItElsewhere(page: Page, baseUrl: string) {
  await openController(page, baseUrl, OTHER)
  await openTab(page, "general")
  await openCard(page, "Update firmware")
  await page.getByTestId("fw-rows").waitFor()
  assert.equal(await page.getByTestId("fw-avail-f427").count(), 0)
}

async function goesOffline(page: Page, service: ServiceControl) {
  await connected(page, true)
  await service.silence(OTHER)
  await connected(page, false)
  await openCard(page, "Presets (scenes)")
  await page.getByLabel("New preset name").fill("Never")
  assert.equal(await page.getByTestId("presets-create").isDisabled(), true)
  await openTab(page, "overview")
  await page.getByText("Offline", { exact: true }).first().waitFor()
}
