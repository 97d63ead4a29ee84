import type { Page } from "playwright-core"
import type { DashboardTabId } from "../src/controller/panel"
import type { ServiceControl } from "./service"

export async function openController(page: Page, baseUrl: string, name: string) {
  await page.goto(`${baseUrl}/devices`)
  const card = page
    .locator('[data-testid^="device-card-CAL-"]')
    .filter({ has: page.getByText(name, { exact: true }) })
  await card.getByRole("button", { name: "Open dashboard" }).click()
  await page.getByTestId("velkor-fan-32a").waitFor()
}

export async function openTab(page: Page, tab: DashboardTabId) {
  await page.getByTestId(`velkor-fan-32a-tab-${tab}`).click()
}

export const fieldOf = (page: Page, key: string) => page.locator(`input[name="${key}"]`)

export async function enter(page: Page, key: string, value: string | number) {
  const field = fieldOf(page, key)
  await field.fill(String(value))
  await field.blur()
}

export const saveStatus = (page: Page, status: string) =>
  page.locator(`[data-testid="autosave-status"][data-status="${status}"]`).waitFor()

export async function sentSettings(service: ServiceControl) {
  const requests = await service.requests("/setpoint")
  return requests.filter(({ method }) => method === "PUT").map(({ body }) => body)
}
