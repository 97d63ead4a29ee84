/*
 * Playwright steps for working with areas through the page, as a user would. An area must exist
 * before it gets a photo or a device, and adding a task needs the board that placing a device
 * leaves open. Creating, changing and adding wait for a visible result, so the next step can
 * follow directly.
 */
import type { Page } from "playwright-core"

const PHOTO = "public/area-modes/2d.png"

/**
 * The exact name keeps "Tent" from also finding "Tent 2".
 */
export const areaCard = (page: Page, name: string) =>
  page.locator("[data-room-id]").filter({ has: page.getByRole("heading", { name, exact: true }) })

export async function createArea(page: Page, name: string) {
  await page.getByTestId("rooms-create-room").click()
  await page.getByLabel("Area name").fill(name)
  await page.getByRole("button", { name: "Create", exact: true }).click()
  await areaCard(page, name).waitFor()
}

export async function givePhoto(page: Page, area: string) {
  await areaCard(page, area).getByTestId("room-card-settings").click()
  await page.getByTestId("room-card-background-photo").click()
  await page.getByTestId("room-background-file-input").setInputFiles(PHOTO)
  await page.getByTestId("room-background-submit").click()
  // Waits until the dialog is gone, so it can't cover the next click.
  await page.getByTestId("room-background-dialog").waitFor({ state: "detached" })
}

/** Leaves the area's board open. */
export async function placeDevice(page: Page, area: string, device: string) {
  await areaCard(page, area).getByTestId("room-card-enter-canvas").click()
  await page.getByTestId("area-board-edit").click()
  await page.getByRole("switch", { name: device }).click()
  // Expects a count of one, which suits an area that had no device before.
  await page.getByTestId("area-board-device-count").getByText("1 device").waitFor()
  await page.getByTestId("area-board-edit").click()
}

/** As a date-time field takes it. */
export function localTime(at: Date): string {
  // The offset is negative east of Greenwich. At two hours ahead, 10:00 UTC is shifted to 12:00,
  // and the cut drops the seconds and the "Z".
  const offset = at.getTimezoneOffset() * 60_000
  return new Date(at.getTime() - offset).toISOString().slice(0, 16)
}

/** On an area's open board. */
export async function addTask(page: Page, name: string, due?: Date) {
  await page.getByTestId("area-board-tasks-open").click()
  await page.getByTestId("area-board-list-add").click()
  await page.getByTestId("create-name").fill(name)
  await page.getByTestId("create-desc").fill("Every plant")
  if (due) await page.getByTestId("create-date").fill(localTime(due))
  await page.getByTestId("create-submit").click()
  await page.getByTestId("area-board-tasks").getByText(name).waitFor()
}
