/*
 * Takes a new controller through set-up on a phone while things go wrong on the way: a wrong Wi-Fi
 * password, an expired code, an app reloaded and left halfway, and a claim that fails once. The
 * test steers the simulated controller through the service and waits for the stage and status
 * shown on the page before each next step. A second set-up is then left while its claim is held
 * back, to see that the device still arrives with its own dashboard. The switches stay as set
 * until another call changes them, so each part puts back what it needs.
 */
import assert from "node:assert/strict"
import type { Browser, Page, Response, Route } from "playwright-core"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import { chooseNetwork, reachController } from "../newControllerPage"
import { type ServiceControl, serviceAt } from "../service"

/** A grower stands beside a new controller, and not everything goes well at the first try. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true, locale: "en-GB" })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/devices`)
  await page.getByRole("button", { name: "Add device" }).first().click()

  await reachController(page)
  await chooseNetwork(page, "wrong-password")
  await saysWhatWentWrong(page, service)

  // Slow enough for the grower to leave in the middle.
  await steer(service, { registerMs: 60_000 })
  await chooseNetwork(page, "sunflowers")
  await page.locator("[data-stage=waitReboot][data-status=success]").waitFor({ timeout: 30_000 })
  // Going back must ask first. "Stay" keeps the set-up running, which the next wait confirms;
  // further down "Leave" ends the visit.
  await page.evaluate(() => history.back())
  await page.getByTestId("prov-leave").getByRole("button", { name: "Stay" }).click()
  await page.locator("[data-stage=waitProvision][data-status=running]").waitFor()
  // The phone ends the app behind a call: the set-up goes on where it was.
  await page.reload()
  await page.locator("[data-stage=waitProvision][data-status=running]").waitFor({ timeout: 30_000 })
  await page.evaluate(() => history.back())
  await page.getByTestId("prov-leave").getByRole("button", { name: "Leave" }).click()
  await page.getByRole("button", { name: "Add device" }).first().click()

  await reachController(page)
  const help = page.getByTestId("prov-error-help")
  await help.getByText("Reset its Wi-Fi on its own screen").waitFor()
  await help.getByRole("button", { name: "Close" }).last().click()
  // Puts the controller back to unregistered with its access point open, and shortens the
  // registration from a minute to 100 ms so that this attempt can finish.
  await steer(service, { accessPointOpen: true, registered: false, registerMs: 100 })
  await page.getByRole("button", { name: "I'm connected" }).click()
  // Applies to one claim only, so the error stage appears once and Retry can get through.
  await service.fault({ path: "/claim-device", status: 502, times: 1, carriedOut: true })
  await chooseNetwork(page, "sunflowers")
  await page.locator("[data-stage=claim][data-status=error]").waitFor({ timeout: 30_000 })
  await page.getByRole("button", { name: "Retry" }).click()

  await page.waitForURL("**/devices", { timeout: 60_000 })
  const card = page.getByTestId("device-card-CAL-7C9EBD10F0A1")
  await card.scrollIntoViewIfNeeded()
  await card.getByTestId("device-card-metric-co2").getByText(/\d{3}/).waitFor()
  const released = await page.evaluate(() => window.fakePhone.callsOf("WifiBind", "disconnect"))
  assert.equal(released.length, 1, "the phone is let go once for each set-up")
  await leavesDuringClaim(page, service)
  await context.close()
}

/** Only the set-up knows the model, and a controller without a dashboard opens with one for all models. */
async function leavesDuringClaim(page: Page, service: ServiceControl) {
  await page.getByRole("button", { name: "Add device" }).first().click()
  await reachController(page)
  await steer(service, { registerMs: 100 })
  // The handler only hands over the route, so the claim stays pending until continue is called.
  // That gives the time to leave while it is under way.
  const claim = new Promise<Route>((resolve) => void page.route("**/claim-device", resolve))
  await chooseNetwork(page, "sunflowers")
  const held = await claim
  await page.evaluate(() => history.back())
  await page.getByTestId("prov-leave").getByRole("button", { name: "Leave" }).click()
  await page.waitForURL("**/devices")

  const isChange = (response: Response) => response.request().method() === "PUT"
  // The wait for the PUT starts before the claim is let go; the other way round, a quick response
  // could be missed. The reload comes after it, so that the change isn't cut off.
  await Promise.all([page.waitForResponse(isChange), held.continue()])
  await page.reload()
  const card = page.getByTestId("device-card-CAL-7C9EBD10F0A2")
  await card.getByRole("button", { name: "Open dashboard" }).click()
  await page.getByTestId("velkor-fan-32a").getByText("Velkor_Morvik_EC").waitFor()
}

/**
 * Changes only the switches that are named, as a PATCH to the simulated controller.
 */
const steer = (service: ServiceControl, switches: object) =>
  service.call("PATCH", "/new-controller", switches)

/** The code runs out while the controller tries the wrong password. */
async function saysWhatWentWrong(page: Page, service: ServiceControl) {
  // A lifetime of 0 makes the code run out at once. It has to be raised again, here to 15 minutes,
  // before Retry, or the next attempt would expire as well.
  await steer(service, { codeLifetimeMs: 0 })
  await page.getByRole("alert").filter({ hasText: "expired" }).waitFor({ timeout: 30_000 })
  await page.getByTestId("prov-error-help").getByRole("button", { name: "Close" }).last().click()
  await steer(service, { codeLifetimeMs: 900_000, accessPointOpen: true })
  await page.getByRole("button", { name: "Retry" }).click()
  await page.getByRole("button", { name: "I'm connected" }).click()
}
