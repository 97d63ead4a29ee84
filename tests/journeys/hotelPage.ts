import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"

const DEVICE = "Flower tent"
const DEVICES = "**/devices/mvp"

/** While the list of devices can't be read, no screen says that there are none or that all is well. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await createArea(page, baseUrl)
  const card = page.locator("[data-room-id]")
  const online = card.locator("[data-chip-kind=online]")

  // One answer without the device, and the next one with it.
  await page.goto(`${baseUrl}/rooms`)
  await online.waitFor()
  await page.route(DEVICES, (route) => route.fulfill({ json: { devices: [] } }))
  await page.goto(`${baseUrl}/rooms`)
  await online.waitFor({ state: "detached" })
  await card.waitFor()
  await page.unroute(DEVICES)
  await online.waitFor()

  await page.route(DEVICES, (route) =>
    route.fulfill({ contentType: "text/html", body: "<h1>Welcome to our hotel</h1>" }),
  )
  // Known from before: the device is there, but how it is nobody knows.
  await page.goto(`${baseUrl}/rooms`)
  await card.locator("[data-chip-kind=unknown]").waitFor()
  await page.getByRole("alert").getByText("Error loading devices").waitFor()
  assert.equal(await online.count(), 0)

  // From here on nothing is known from before.
  await page.addInitScript(() => {
    for (const key of Object.keys(localStorage)) {
      if (key.startsWith("caldrimo-reads")) localStorage.removeItem(key)
    }
  })
  for (const path of ["devices", "overview"]) {
    await page.goto(`${baseUrl}/${path}`)
    await page.getByRole("alert").getByText("Error loading devices").waitFor()
    assert.equal(await page.getByText(/no devices/i).count(), 0, path)
    assert.equal(await page.getByText("No active alarms").count(), 0, path)
  }
  await page.goto(`${baseUrl}/rooms`)
  await page.getByTestId("room-card-enter-canvas").click()
  await page.getByTestId("area-board-alarms-offline").waitFor()
  await page.getByTestId("area-board-edit").click()
  const failure = page.getByTestId("assign-devices-panel").getByRole("alert")
  await failure.waitFor()
  await page.unroute(DEVICES)
  await failure.getByRole("button").click()
  await page.getByRole("switch", { name: DEVICE, exact: true, checked: true }).waitFor()
  await page.context().close()
}

async function createArea(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/rooms`)
  await page.getByTestId("rooms-create-room").click()
  await page.getByLabel("Area name").fill("North tent")
  await page.getByRole("button", { name: "Create", exact: true }).click()
  await page.getByTestId("room-card-enter-canvas").click()
  await page.getByTestId("area-board-edit").click()
  await page.getByRole("switch", { name: DEVICE, exact: true }).click()
  await page.getByTestId("area-board-device-count").getByText("1 device").waitFor()
}
