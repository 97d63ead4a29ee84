import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { DEMO, openPage, PHONE, signIn } from "../browser"

const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }
const PHOTO = "public/area-modes/2d.png"
const AREA = "North tent"

/** Areas belong to one grower and one device: nothing that was shown as saved gets lost. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)

  await createArea(page, AREA)
  await givePhoto(page, AREA)
  await placeDevice(page, AREA, "Flower tent")
  await survivesACrash(page, baseUrl)

  const next = await page.context().newPage()
  await signOut(next, baseUrl)
  await signIn(next, baseUrl, NEIGHBOUR)
  await next.goto(`${baseUrl}/rooms`)
  await next.getByText("Ancora nessuna area", { exact: true }).waitFor()

  await signOut(next, baseUrl, "Esci")
  await signIn(next, baseUrl)
  await next.goto(`${baseUrl}/rooms`)
  await cardOf(next, AREA).locator("img").first().waitFor()
  await deleteArea(next, AREA)
}

const cardOf = (page: Page, name: string) =>
  page.locator("[data-room-id]").filter({ has: page.getByRole("heading", { name, exact: true }) })

async function createArea(page: Page, name: string) {
  await page.getByTestId("rooms-create-room").click()
  await page.getByLabel("Area name").fill(name)
  await page.getByRole("button", { name: "Create", exact: true }).click()
  await cardOf(page, name).waitFor()
}

async function givePhoto(page: Page, name: string) {
  await cardOf(page, name).getByTestId("room-card-settings").click()
  await page.getByTestId("room-card-background-photo").click()
  await page.getByTestId("room-background-file-input").setInputFiles(PHOTO)
  await page.getByTestId("room-background-submit").click()
  await page.getByTestId("room-background-dialog").waitFor({ state: "detached" })
}

async function placeDevice(page: Page, name: string, device: string) {
  await cardOf(page, name).getByTestId("room-card-enter-canvas").click()
  await page.getByTestId("area-board-edit").click()
  await page.getByRole("switch", { name: device }).click()
  await page.getByTestId("area-board-device-count").getByText("1 device").waitFor()
  await page.getByTestId("area-board-edit").click()
  const reading = page.getByTestId("area-board-device-main")
  await reading.getByText(/\d/).first().waitFor()
  assert.match(page.url(), /\?room=/, "the open area can be linked to")
  await page.getByTestId("area-board-back").click()
}

async function survivesACrash(page: Page, baseUrl: string) {
  await createArea(page, "Made just before")
  await page.goto("chrome://crash").catch(() => undefined)

  const reopened = await page.context().newPage()
  await reopened.goto(`${baseUrl}/rooms`)
  await cardOf(reopened, "Made just before").waitFor()
  await cardOf(reopened, AREA).locator("img").first().waitFor()
  await cardOf(reopened, AREA).getByText("1 online").waitFor()
  await reopened.close()
}

async function deleteArea(page: Page, name: string) {
  await cardOf(page, name).getByTestId("room-card-settings").click()
  await page.getByRole("menuitem", { name: "Delete" }).click()
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete" }).click()
  await page.getByRole("alertdialog").waitFor({ state: "detached" })
  await page.reload()
  await page.getByTestId("rooms-count").getByText("1 area").waitFor()
}

async function signOut(page: Page, baseUrl: string, label = "Log Out") {
  await page.goto(`${baseUrl}/settings?section=account`)
  await page.getByRole("button", { name: label }).click()
  await page.getByRole("alertdialog").getByRole("button", { name: label }).click()
  await page.waitForURL(/welcome/)
}
