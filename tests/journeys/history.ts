import assert from "node:assert/strict"
import { readFile } from "node:fs/promises"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"
import { type ServiceControl, serviceAt } from "../service"
import { pinch } from "../touch"

const HOUR = 3_600_000
const DEVICES = ["Flower tent", "Veg room"]

/** What happened in the tents this week, closer, in a file, and summed up by an expert. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/history`)

  await comparesTemperatures(page)
  await looksCloser(page, service)
  await exportsWhatIsShown(page)
  await page.getByTestId("history-zoom-reset").click()
  await page.getByText("Live · 7D").waitFor()
  await keepsReport(page, baseUrl)
}

async function comparesTemperatures(page: Page) {
  for (const name of DEVICES) {
    await page
      .getByRole("region", { name })
      .getByRole("button", { name: /^Temp [\d.]+ °C/ })
      .click()
  }
  await page.getByRole("radio", { name: "7D" }).click()
  await page.getByText("Live · 7D").waitFor()
  for (const name of DEVICES) {
    const reading = page
      .getByTestId("history-legend")
      .getByRole("listitem")
      .filter({ hasText: name })
    await reading.getByText(/\d\.\d °C/).waitFor()
  }
}

/** A pinch shows the part at once, and asks for its finer data a single time. */
async function looksCloser(page: Page, service: ServiceControl) {
  await page.getByTestId("ombrichart-canvas").scrollIntoViewIfNeeded()
  await service.forgetRequests()
  await pinch(page.getByTestId("ombrichart-canvas"), [0.45, 0.55], [0.2, 0.8])
  await page.getByText(/^Zoom · /).waitFor()

  const spans = async () =>
    (await service.requests("/telemetry/stats"))
      .map(({ query }) => Date.parse(query.end ?? "") - Date.parse(query.start ?? ""))
      .filter((span) => span < 6 * 24 * HOUR && span !== 24 * HOUR)
  let asked = await spans()
  while (asked.length < DEVICES.length) {
    await page.waitForTimeout(50)
    asked = await spans()
  }
  // Longer than the rest after which a view asks.
  await page.waitForTimeout(500)
  asked = await spans()
  assert.equal(asked.length, DEVICES.length)
  assert.ok(asked.every((span) => span > 20 * HOUR && span < 60 * HOUR))
}

async function exportsWhatIsShown(page: Page) {
  const saved = page.waitForEvent("download")
  await page.getByTestId("history-download-csv").click()
  const file = await saved
  assert.equal(file.suggestedFilename(), "historial_7d.csv")
  const [header, ...rows] = (await readFile(await file.path(), "utf8")).split("\n")
  assert.equal(header, `Fecha,${DEVICES.map((name) => `Temp · ${name} (°C)`).join(",")}`)
  // Two of the seven days, in as many steps as the whole week had.
  assert.ok(rows.length > 600)
  const newest = rows.at(-1)?.split(",").slice(1).map(Number)
  const legend = await page.getByTestId("history-legend").getByRole("listitem").allInnerTexts()
  newest?.forEach((value, index) => {
    const shown = Number(legend[index]?.match(/([\d.]+) °C/)?.[1])
    assert.ok(Math.abs(shown - value) < 0.051, `${value} in ${legend[index]}`)
  })
}

async function keepsReport(page: Page, baseUrl: string) {
  await page.getByRole("button", { name: "Summarise" }).click()
  await page.getByRole("button", { name: "View report" }).click()
  await page.getByTestId("report-figures").getByText("Flower tent").waitFor()
  await page.goto(`${baseUrl}/experts`)
  const report = page
    .getByTestId("reports-list")
    .getByRole("button", { name: /Flower tent, Veg room · 7D/ })
  // Midnight may have passed in between.
  await page.getByRole("heading", { name: /^(Today|Yesterday)$/ }).waitFor()
  await report.click()
  await page.getByTestId("report-footer").waitFor()
  await page.keyboard.press("Escape")
  await page.getByTestId("report-view").waitFor({ state: "detached" })

  page.once("dialog", (question) => question.accept())
  await report.click({ delay: 900 })
  await page.getByTestId("experts-reports-empty").waitFor()
}
