import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { DESK, openPage, signIn, signOut } from "../browser"

/** The chosen language stays with its user: it survives a reload and ends with the session. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: DESK })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/settings?section=general`)

  const texts = /assets\/it-.*\.js/
  await page.route(texts, (route) => route.abort())
  await page.getByRole("combobox", { name: "Language" }).click()
  await page.getByRole("option", { name: "Italiano" }).click()
  await page.getByText("The texts of this language couldn't be loaded.").waitFor()
  await page.unroute(texts)
  await page.getByRole("button", { name: "Retry" }).click()
  await showsItalianNavigation(page)

  await page.reload()
  await showsItalianNavigation(page)

  await signOut(page, baseUrl, "Esci")
  await page.getByRole("button", { name: "Sign in", exact: true }).waitFor()
  assert.equal(await page.getByRole("button", { name: "Accedi" }).count(), 0)
}

async function showsItalianNavigation(page: Page) {
  const navigation = page.getByRole("navigation")
  await navigation.getByText("Dispositivi", { exact: true }).waitFor()
  await navigation.getByText("Impostazioni", { exact: true }).waitFor()
  // Italian has no text of its own for this one.
  await navigation.getByText("OmbriX", { exact: true }).waitFor()
}
