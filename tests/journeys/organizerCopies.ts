import assert from "node:assert/strict"
import { readFile } from "node:fs/promises"
import type { Browser, Page } from "playwright-core"
import { localTime } from "../areasPage"
import { openPage, signIn } from "../browser"

/** A grower takes the whole organizer off a device, and brings it back. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/organizer`)
  await page.getByTestId("legacy-empty").click()
  await createTask(page)
  await labelTask(page)
  await writeNote(page)

  await openSheet(page)
  const everything = await countsOf(page)
  assert.match(everything, /Tasks: 1 · Events: 0 · Notes: 1 · Labels: 1/)
  await exportCopy(page)
  await closeSheet(page)
  await page.getByTestId("organizer-tab-tasks").click()
  await page.getByTestId("task-toggle").click()
  await page.getByTestId("task-status-badge").getByText("Completed").waitFor()
  await openSheet(page)
  await page.getByTestId("privacy-retire-with-export").click()
  await page.getByTestId("privacy-retire-need-export").waitFor()

  const copy = await exportCopy(page)
  await page.getByTestId("privacy-retire-with-export").click()
  await page.getByTestId("legacy-empty").click()
  await page.getByTestId("tasks-count").getByText("No tasks.").waitFor()

  await openSheet(page)
  await page.getByTestId("privacy-retire-empty").waitFor()
  await restore(page, "notes.json", "not an export")
  await page.getByTestId("privacy-restore-invalid").waitFor()
  await restore(page, "copy.json", copy)
  await page.getByTestId("privacy-restored").getByText("1 task, 0 events, 1 note").waitFor()
  assert.equal(await countsOf(page), everything)
  await closeSheet(page)
  await page.getByTestId("task-status-badge").getByText("Completed").waitFor()
}

async function createTask(page: Page) {
  await page.getByTestId("organizer-tab-tasks").click()
  await page.getByTestId("add-task-btn").click()
  await page.getByTestId("task-name").fill("Check runoff EC")
  await page.getByTestId("task-desc").fill("Veg tent")
  await page.getByTestId("task-due").fill(localTime(new Date()))
  await page.getByTestId("task-submit").click()
  await page.getByTestId("task-card").waitFor()
}

async function labelTask(page: Page) {
  await page.getByTestId("organizer-tab-timeline").click()
  await page.getByTestId("timeline-clip").click()
  await page.getByTestId("action-edit").click()
  await page.getByTestId("local-label-picker-trigger").click()
  await page.getByTestId("local-label-picker-search").fill("Mothers")
  await page.getByTestId("local-label-picker-create").click()
  await page.getByTestId("local-label-picker-trigger").getByText("Mothers").waitFor()
  await page.keyboard.press("Escape")
  await page.getByTestId("edit-cancel-btn").click()
  await page.getByTestId("detail-tags").getByText("Mothers").waitFor()
  await page.keyboard.press("Escape")
}

async function writeNote(page: Page) {
  await page.getByTestId("organizer-tab-notes").click()
  await page.getByTestId("add-note-btn").click()
  await page.getByTestId("note-content-input").fill("Day 21: tips a bit burnt")
  await page.getByTestId("note-submit").click()
  await page.getByTestId("note-card").waitFor()
}

async function openSheet(page: Page) {
  await page.getByTestId("organizer-privacy-open").click()
  await page.getByTestId("privacy-counts").waitFor()
}

async function closeSheet(page: Page) {
  await page.keyboard.press("Escape")
  await page.getByTestId("organizer-privacy-sheet").waitFor({ state: "detached" })
}

const countsOf = (page: Page) => page.getByTestId("privacy-counts").innerText()

async function exportCopy(page: Page): Promise<string> {
  const download = page.waitForEvent("download")
  await page.getByTestId("privacy-export-button").click()
  const file = await download
  assert.match(file.suggestedFilename(), /^caldrimo-organizer-\d{4}-\d\d-\d\d\.json$/)
  await page.getByTestId("privacy-exported").waitFor()
  return readFile(await file.path(), "utf8")
}

async function restore(page: Page, name: string, text: string) {
  await page.getByTestId("privacy-restore-input").setInputFiles({
    name,
    mimeType: "application/json",
    buffer: Buffer.from(text),
  })
}
