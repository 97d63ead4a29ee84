import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { addTask, createArea, localTime } from "../areasPage"
import { openPage, PHONE, signIn } from "../browser"
import { serviceAt } from "../service"
import { centreOf, pinchFromHeld, stroke } from "../touch"

const AREA = "North tent"

/** From the first opening to a task that a finger has moved to tomorrow. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await serviceAt(baseUrl).call("POST", "/organizer/lost-area")
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/organizer`)
  await copyOlderRecords(page)

  await tapFreeTime(page)
  await moveToTomorrow(page)
  await createByKeyboard(page)
  await createForArea(page, baseUrl)
  await seeItAtHome(page, baseUrl)
}

/** One of the older tasks cites an area that this phone never had. */
async function copyOlderRecords(page: Page) {
  await page.getByTestId("legacy-copy").tap()
  await page.getByTestId("legacy-confirm").tap()
  await page.getByTestId("legacy-areas-missing").waitFor()
  await page.getByTestId("legacy-confirm").tap()
  await page.getByTestId("legacy-done").getByText("Copied: 3 tasks, 1 note.").waitFor()
  await page.getByTestId("legacy-finish").tap()
  await page.getByTestId("timeline-scroll").waitFor()
}

async function tapLanes(page: Page) {
  const box = (await page.getByTestId("timeline-scroll").boundingBox())!
  // Beside the times, in the first column: nothing older stands there.
  await page.touchscreen.tap(box.x + 60, box.y + box.height - 60)
}

async function tapFreeTime(page: Page) {
  await tapLanes(page)
  await page.getByTestId("tap-preview-confirm").tap()
  const dialog = page.getByTestId("timeline-create-dialog")
  await dialog.getByTestId("create-name").fill("Water the flower tent")
  await dialog.getByTestId("create-desc").fill("Two litres each")
  await dialog.getByTestId("create-submit").tap()
  await dialog.waitFor({ state: "detached" })
  await page.reload()
  await clipOf(page, "Water the flower tent").waitFor()
}

const clipOf = (page: Page, name: string) => page.getByRole("button", { name: `TASK ${name}` })

async function moveToTomorrow(page: Page) {
  const clip = clipOf(page, "Water the flower tent")
  const startOf = async () => {
    const search = page.getByTestId("timeline-search-input")
    await search.fill("water the")
    await page.getByRole("option", { name: "Water the flower tent" }).waitFor()
    await search.press("Enter")
    await page.getByTestId("action-edit").tap()
    const field = page.getByTestId("edit-datetime-input")
    const start = new Date(await field.inputValue())
    await page.getByTestId("edit-cancel-btn").tap()
    await page.keyboard.press("Escape")
    await page.getByTestId("timeline-clip-detail-sheet").waitFor({ state: "detached" })
    return start
  }
  const before = await startOf()
  await pinchFromHeld(page, await centreOf(clip))
  await page.getByTestId("timeline-zoom-menu").tap()
  await page.locator("[data-testid=timeline-zoom-menu-option-hour][data-active=true]").waitFor()
  await tapLanes(page)
  await page.getByTestId("timeline-zoom-menu-option-hour").waitFor({ state: "detached" })
  const plans = await page.getByTestId("tap-preview-confirm").count()
  assert.equal(plans, 0, "a tap beside the open menu only closes it")
  assert.equal((await startOf()).getTime(), before.getTime(), "two fingers only zoom")
  await page.getByTestId("timeline-zoom-menu").tap()
  await page.getByTestId("timeline-zoom-menu-option-week").tap()
  const dayPx = 24 * 60 * 0.16
  await stroke(page, { from: await centreOf(clip), by: { y: dayPx }, hold: true, cancelled: true })
  assert.equal((await startOf()).getTime(), before.getTime(), "a cancelled touch moves nothing")
  await stroke(page, { from: await centreOf(clip), by: { y: dayPx }, hold: true })
  assert.equal(await page.getByTestId("timeline-clip-detail-sheet").count(), 0)
  await page.locator(".timeline-clip[aria-busy=true]").waitFor({ state: "detached" })
  await clip.press("Enter")
  await page.getByTestId("timeline-clip-detail-sheet").waitFor()
  await page.reload()
  const days = (await startOf()).getDate() - before.getDate()
  assert.ok(days === 1 || days < -26, "the task is due tomorrow")
}

async function createByKeyboard(page: Page) {
  await page.getByTestId("organizer-tab-notes").tap()
  await page.getByTestId("notes-count").waitFor()
  await page.goBack()
  await page.getByTestId("timeline-scroll").waitFor()
  await page.getByTestId("organizer-tab-timeline").focus()
  for (const tab of ["calendar", "tasks", "events"]) {
    await page.keyboard.press("ArrowRight")
    await page.locator(`[data-testid=organizer-tab-${tab}][aria-selected=true]`).waitFor()
  }
  await page.getByTestId("add-event-btn").focus()
  await page.keyboard.press("Enter")
  await page.getByTestId("event-desc").focus()
  await page.keyboard.type("Seeds arrive")
  await page.keyboard.press("Enter")
  await page.getByText("Complete description and date.").waitFor()
  await page.getByTestId("event-date").fill("2030-03-01T10:00")
  await page.keyboard.press("Escape")
  await page.getByTestId("unsaved-confirm").getByRole("button", { name: "Cancel" }).press("Enter")
  await page.getByTestId("event-date").fill(localTime(new Date(Date.now() + 3 * 3_600_000)))
  await page.getByTestId("event-submit").press("Enter")
  await page.getByTestId("event-card").getByText("Seeds arrive").waitFor()
}

async function createForArea(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/rooms`)
  await createArea(page, AREA)
  await page.getByTestId("room-card-enter-canvas").tap()
  await addTask(page, "Prune the mothers")
}

async function seeItAtHome(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/organizer`)
  await clipOf(page, "Prune the mothers").waitFor()
  // The cards and the timeline would move on by themselves.
  await page.emulateMedia({ reducedMotion: "reduce" })
  await page.goto(`${baseUrl}/overview`)
  await page.getByRole("tab", { name: "Organizer" }).tap()
  await clipOf(page, "Prune the mothers").tap()
  await turnWhileTyping(page)
  await page.getByTestId("action-toggle-done").tap()
  await page.getByTestId("action-toggle-done").getByText("Mark pending").waitFor()
  await page.getByTestId("cloud-ai-share").tap()
  await page.getByTestId("cloud-ai-share-accept").tap()
  await page.locator("[data-testid=ai-chat-drawer]:focus").waitFor()
  // The keyboard doesn't reach what the assistant covers.
  await page.locator("[inert] main").waitFor({ state: "attached" })
}

/** As on a tablet, of which each side gets a layout of its own. */
async function turnWhileTyping(page: Page) {
  await page.getByTestId("action-edit").tap()
  const description = page.getByTestId("edit-description-input")
  await description.fill("Only the lowest branches")
  await page.setViewportSize({ width: 1180, height: 820 })
  await page.locator("[data-viewport=desktop]").waitFor()
  assert.equal(await description.inputValue(), "Only the lowest branches")
  await page.setViewportSize(PHONE)
  await page.getByTestId("edit-cancel-btn").tap()
}
