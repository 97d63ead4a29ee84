import type { Page } from "playwright-core"

/** Up to the controller's own network, where the phone has joined it. */
export async function reachController(page: Page) {
  await page.getByRole("button", { name: "Open Velkor catalog" }).click()
  await page.getByRole("button", { name: "Velkor Morvik EC", exact: true }).click()
  await page.getByRole("button", { name: "I'm connected" }).click()
}

export async function chooseNetwork(page: Page, password: string) {
  await page.getByRole("button", { name: "Search Wi-Fi networks" }).click()
  await page.getByRole("button", { name: "Greenhouse" }).click()
  await page.getByLabel("Password", { exact: true }).fill(password)
  await page.getByRole("button", { name: "Continue" }).click()
  await page.getByRole("button", { name: "Connect now" }).click()
}
