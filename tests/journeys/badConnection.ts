import assert from "node:assert/strict"
import type { Browser } from "playwright-core"
import { openPage, signIn } from "../browser"
import { enter, fieldOf, openController, openTab, saveStatus } from "../controllerPage"
import { serviceAt } from "../service"

const DEVICE = "Flower tent"

/** A connection that is slow, loses answers and reorders them doesn't change what was asked for. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl })
  await signIn(page, baseUrl)
  await openController(page, baseUrl, DEVICE)
  await openTab(page, "co2")
  const target = fieldOf(page, "co2_setpoint")
  await target.waitFor()
  const asked = async () => (await service.device(DEVICE)).targets.co2_setpoint

  // The first change is still on its way when the second one is made.
  await service.fault({ path: "/setpoint", method: "PUT", times: 1, delayMs: 4000 })
  await enter(page, "co2_setpoint", 950)
  await saveStatus(page, "saving")
  await enter(page, "co2_setpoint", 1000)
  // What was read before the changes arrives after them.
  await service.fault({ path: "/setpoint", method: "GET", times: 1, delayMs: 3000 })
  await page.waitForResponse(
    (answer) =>
      answer.request().method() === "PUT" && answer.request().postData()!.includes("1000"),
  )
  await saveStatus(page, "saved")
  assert.equal(await asked(), 1000)

  // The service hears of the change, and its answer gets lost.
  await page.route("**/setpoint", async (route) => {
    if (route.request().method() !== "PUT") return route.continue()
    await route.fetch()
    await route.abort()
  })
  await enter(page, "co2_setpoint", 1050)
  await saveStatus(page, "error")
  assert.equal(
    await target.inputValue(),
    "1050",
    "a change that may have failed stays in its field",
  )
  await page.unroute("**/setpoint")

  await enter(page, "co2_setpoint", 1100)
  await saveStatus(page, "saved")
  await openController(page, baseUrl, DEVICE)
  await openTab(page, "co2")
  await page.waitForFunction(
    () => document.querySelector<HTMLInputElement>("input[name=co2_setpoint]")?.value === "1100",
  )
  assert.equal(await asked(), 1100)
}
