import assert from "node:assert/strict"
import { isDeepStrictEqual } from "node:util"
import type { Browser, Page } from "playwright-core"
import { CO2_FIELD_SPECS } from "../../src/controller/fields/model/co2"
import { exitFieldSpecs } from "../../src/controller/fields/model/exits"
import { FAN_FIELD_SPECS } from "../../src/controller/fields/model/fan"
import { GENERAL_FIELD_SPECS } from "../../src/controller/fields/model/general"
import { LIGHT_FIELD_SPECS } from "../../src/controller/fields/model/light"
import { openPage, signIn } from "../browser"
import { enter, openController, openTab, sentSettings } from "../controllerPage"
import { type ServiceControl, serviceAt } from "../service"

// Of no known variant, so that its exits offer every profile.
const DEVICE = "Mother plants"

const SPECS = {
  ...CO2_FIELD_SPECS,
  ...FAN_FIELD_SPECS,
  ...LIGHT_FIELD_SPECS,
  ...GENERAL_FIELD_SPECS,
  ...exitFieldSpecs(1),
}

/** Where two settings limit each other, one of them can't reach the end of its own range. */
const LIMITED: Record<string, { lowest?: number; highest?: number }> = {
  disperse_sec: { lowest: 1 },
  sunrise_minutes: { lowest: 1 },
  dim_from: { highest: 39.5 },
  dim_to: { lowest: 10.5 },
  restart_high: { highest: 39.5 },
  restart_low: { lowest: 10.5 },
  exh_min_day: { highest: 99 },
  exh_max_day: { lowest: 1 },
  exh_min_night: { highest: 99 },
  exh_max_night: { lowest: 1 },
}

interface Range {
  key: string
  lowest: number
  highest: number
  below: number
  above: number
}

/** Every field of every tab takes the ends of its range and nothing beyond. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  await service.confirmAfter(DEVICE, 100)
  const page = await openPage(browser, { url: baseUrl })
  // Hundreds of entries: the moving pictures would only take their time.
  await page.emulateMedia({ reducedMotion: "reduce" })
  await signIn(page, baseUrl)
  await openController(page, baseUrl, DEVICE)

  for (const tab of ["co2", "light", "fan"] as const) {
    await openTab(page, tab)
    await checkFields(page, service)
  }
  await openTab(page, "general")
  const show = page.getByRole("button", { name: "Show", exact: true })
  await show.first().waitFor()
  while ((await show.count()) > 0) await show.first().click()
  await checkFields(page, service)

  await openTab(page, "exits")
  for (const [profile, functions] of [
    ["co2_sensor", ["heat", "cool", "humify", "dehumify"]],
    ["water_sensor", ["cool", "heat"]],
  ] as const) {
    await choose(page, "e1_profile", profile)
    for (const mode of functions) {
      await choose(page, profile === "co2_sensor" ? "e1_func" : "e1_waters_func", mode)
      await checkFields(page, service)
    }
  }
}

async function choose(page: Page, key: string, value: string) {
  const picker = page.locator(`select[name="${key}"]`)
  if ((await picker.inputValue()) === value) return
  await picker.selectOption(value)
  await nothingToSave(page)
}

const nothingToSave = (page: Page) =>
  page
    .locator('[data-testid="autosave-status"]:is([data-status="saved"], [data-status="idle"])')
    .waitFor()

async function shownRanges(page: Page): Promise<Range[]> {
  const inputs = page.locator('[role="tabpanel"] input[name]')
  await inputs.first().waitFor()
  const names = await inputs.evaluateAll((all) => all.map((input) => input.getAttribute("name")))
  const ranges = names.flatMap((name) => {
    const [key, spec] = Object.entries(SPECS).find(([known]) => known === name) ?? []
    if (!key || spec?.type !== "number") return []
    const { min, max, step } = spec
    return [
      { key, lowest: min, highest: max, ...LIMITED[key], below: min - step, above: max + step },
    ]
  })
  assert.ok(ranges.length > 0, "the tab shows fields")
  // Downwards the lower of a pair goes first, upwards the upper one: in order at every moment.
  const goesFirst = ({ key }: Range) => key === "disperse_sec" || "highest" in (LIMITED[key] ?? {})
  return ranges.sort((a, b) => Number(goesFirst(b)) - Number(goesFirst(a)))
}

async function checkFields(page: Page, service: ServiceControl) {
  const ranges = await shownRanges(page)
  const fill = async (end: "lowest" | "highest", value: keyof Omit<Range, "key">) => {
    for (const range of end === "lowest" ? ranges : ranges.toReversed()) {
      // Where the whole range is negative, the sign is fixed and the magnitude is typed.
      const isNegative = range.highest <= 0
      await enter(page, range.key, isNegative ? -range[value] : range[value])
    }
  }
  for (const [end, beyond] of [
    ["lowest", "below"],
    ["highest", "above"],
  ] as const) {
    const expected = Object.fromEntries(ranges.map((range) => [range.key, range[end]]))
    await fill(end, end)
    await stored(page, service, expected)
    await nothingToSave(page)
    await service.forgetRequests()
    await fill(end, beyond)
    // Longer than the pause after which a changed field is sent.
    await page.waitForTimeout(800)
    // A field may send the end of its range once more, but nothing that lies beyond.
    const sent = Object.assign({}, ...(await sentSettings(service)))
    assert.deepEqual({ ...expected, ...sent }, expected)
  }
}

async function stored(page: Page, service: ServiceControl, expected: Record<string, number>) {
  const deadline = Date.now() + 20_000
  for (;;) {
    const { targets } = await service.device(DEVICE)
    const now = Object.fromEntries(Object.keys(expected).map((key) => [key, targets[key]]))
    if (isDeepStrictEqual(now, expected)) return
    if (Date.now() > deadline) assert.deepEqual(now, expected)
    await page.waitForTimeout(200)
  }
}
