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

/** Unfolds a card of the open tab. */
export async function openCard(page: Page, title: string) {
  const show = page.getByRole("button", { name: "Show", exact: true })
  // The innermost that holds both is the card's own heading.
  const heading = page.locator("div", { has: page.getByText(title, { exact: true }) })
  await heading.filter({ has: show }).last().getByRole("button", { name: "Show" }).click()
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
