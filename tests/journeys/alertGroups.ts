/*
 * Creates an alert group with quiet hours as one user, loads the settings afresh to see that they
 * were kept, and then signs in as a helper who must get the notice that alerts are forbidden. Each
 * user has a browser context of their own, so the first session can't leak into the second.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { DEMO, openPage, PHONE, signIn } from "../browser"

/** An administrator decides when a group may disturb; everybody else is told who can. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await openAlerts(page, baseUrl)
  await page.getByTestId("master-create-notificacion").click()
  await page.getByTestId("create-master-name").fill("Quiet crew")
  await page.getByTestId("create-master-submit").click()

  await page.getByTestId("notif-quiet").locator("summary").click()
  await page.getByTestId("notif-quiet-switch").click()
  // An emptied time must block saving while the quiet hours are switched on.
  await page.getByTestId("notif-quiet-from").fill("")
  const save = page.getByTestId("master-config-save")
  assert.ok(await save.isDisabled(), "a time that is missing can't be saved")
  await page.getByTestId("notif-quiet-from").fill("23:15")
  // Escape with unsaved changes must ask first; Cancel keeps the sheet open with 23:15 still in
  // it, ready to save.
  await page.keyboard.press("Escape")
  await page.getByTestId("unsaved-confirm").getByRole("button", { name: "Cancel" }).click()
  await save.click()
  await page.getByTestId("master-config-sheet").waitFor({ state: "detached" })

  await openAlerts(page, baseUrl)
  await page.getByRole("button", { name: "Quiet crew", exact: true }).click()
  // Only the start was typed; 07:00 is the end the form already offered.
  await page.getByTestId("notif-quiet").getByText("23:15–07:00").waitFor()
  await page.context().close()

  const helper = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(helper, baseUrl, { ...DEMO, email: "helper@caldrimo.test" })
  await openAlerts(helper, baseUrl)
  await helper.getByTestId("notification-alerts-forbidden").waitFor()
  await helper.context().close()
}

async function openAlerts(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/settings?section=notifications`)
}
