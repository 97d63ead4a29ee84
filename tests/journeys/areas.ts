/*
 * Walks a phone-sized page through one continuous story: an area gets a photo and a device, and
 * must still be there after the page has crashed. A second tab of the same context then changes
 * accounts, so both growers use the same browser storage, yet the neighbour sees an empty list.
 * The steps build on each other, and the final count relies on the area that was made just before
 * the crash.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { areaCard, createArea, givePhoto, placeDevice } from "../areasPage"
import { DEMO, openPage, PHONE, signIn, signOut } from "../browser"

const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }
const AREA = "North tent"

/** Areas belong to one grower and one device: nothing that was shown as saved gets lost. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)

  // Leaves the dialog closed and the notices gone, which createArea needs for a clear screen.
  await tapsANoticeAway(page)
  await createArea(page, AREA)
  await givePhoto(page, AREA)
  await placeDevice(page, AREA, "Flower tent")
  await showsReadings(page)
  await survivesACrash(page, baseUrl)

  // The first page has crashed by now; a new one from its context still has the stored data.
  const next = await page.context().newPage()
  await signOut(next, baseUrl)
  await signIn(next, baseUrl, NEIGHBOUR)
  await next.goto(`${baseUrl}/rooms`)
  await next.getByText("Ancora nessuna area", { exact: true }).waitFor()

  await signOut(next, baseUrl, "Esci")
  await signIn(next, baseUrl)
  await next.goto(`${baseUrl}/rooms`)
  await areaCard(next, AREA).locator("img").first().waitFor()
  await deleteArea(next, AREA)
}

/** The dialog and its focus stay as they are, and the other notices still leave by themselves. */
async function tapsANoticeAway(page: Page) {
  await page.getByTestId("rooms-create-room").click()
  const name = page.getByLabel("Area name")
  // Leaves a mark on the field if it loses focus even for a moment, which a look at the focus
  // afterwards would miss.
  await name.evaluate((field) =>
    field.addEventListener("blur", () => field.toggleAttribute("data-left", true)),
  )
  for (let notices = 0; notices < 3; notices++) await name.press("Enter")
  // A notice is drawn a moment after its cause, and the last one covers the others.
  await page.locator("[data-sonner-toast][data-index='2']").waitFor({ state: "attached" })
  // An element handle stays with this one notice, while a locator would move on to whichever
  // notice has index 0 next.
  const front = await page.locator("[data-sonner-toast][data-index='0']").elementHandle()
  await front!.tap()
  assert.equal(await front!.getAttribute("data-removed"), "true")
  await page.waitForFunction(() => !document.querySelector("[data-sonner-toast]"))
  assert.equal(await name.getAttribute("data-left"), null)
  await page.locator("[role=dialog][data-state=open]").getByRole("button", { name: "Close" }).tap()
  await page.getByRole("dialog").waitFor({ state: "detached" })
}

async function showsReadings(page: Page) {
  const reading = page.getByTestId("area-board-device-main")
  await reading.getByText(/\d/).first().waitFor()
  assert.match(page.url(), /\?room=/, "the open area can be linked to")
  await page.getByTestId("area-board-back").click()
}

async function survivesACrash(page: Page, baseUrl: string) {
  await createArea(page, "Made just before")
  // The navigation fails because the page dies, so its rejection is expected.
  await page.goto("chrome://crash").catch(() => undefined)

  const reopened = await page.context().newPage()
  await reopened.goto(`${baseUrl}/rooms`)
  await areaCard(reopened, "Made just before").waitFor()
  await areaCard(reopened, AREA).locator("img").first().waitFor()
  await areaCard(reopened, AREA).getByText("1 online").waitFor()
  await reopened.close()
}

async function deleteArea(page: Page, name: string) {
  await areaCard(page, name).getByTestId("room-card-settings").click()
  await page.getByRole("menuitem", { name: "Delete" }).click()
  await page.getByRole("alertdialog").getByRole("button", { name: "Delete" }).click()
  await page.getByRole("alertdialog").waitFor({ state: "detached" })
  // Only what was really deleted stays away after a reload. Two areas minus one leaves "Made just
  // before".
  await page.reload()
  await page.getByTestId("rooms-count").getByText("1 area").waitFor()
}
