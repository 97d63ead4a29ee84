/*
 * Goes through the settings on a phone-sized page: changes the name, switches to Italian,
 * downloads the data, and asks for the account's deletion and takes it back. The name set first is
 * looked for again after a reload and in the download. From the language change on, the interface
 * is Italian, so later steps go by test ids, an element id or Italian words.
 */
import assert from "node:assert/strict"
import { readFile } from "node:fs/promises"
import { strFromU8, unzipSync } from "fflate"
import type { Browser, Page } from "playwright-core"
import { DEMO, openPage, PHONE, signIn, signOut } from "../browser"
import { serviceAt } from "../service"

/** The account in the grower's own hands: name, language, data, and a deletion thought better of. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/settings`)

  await choose(page, "account")
  await page.getByLabel("Name", { exact: true }).fill("Robin Fields-Moreno")
  await page.getByRole("button", { name: "Save name" }).click()
  await page.getByText("Name updated.").waitFor()
  // On the phone a section covers the list, and the next part picks its row from that list.
  await page.getByTestId("settings-back").click()

  await speakItalian(page, baseUrl)
  await page.reload()
  await choose(page, "account")
  await page.getByText("Amministratore").waitFor()
  const name = await page.locator("#profile-name").inputValue()
  assert.equal(name, "Robin Fields-Moreno")

  await takeTheData(page, baseUrl, name)
  await deleteTheAccount(page, baseUrl)
  await page.context().close()
}

const choose = (page: Page, section: string) => page.getByTestId(`settings-row-${section}`).click()

async function speakItalian(page: Page, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await choose(page, "general")
  // Saving the language to the profile is made to fail, yet the heading must turn Italian all the
  // same. The fault is cleared before the retry, which then succeeds and takes the alert away.
  await service.fault({ path: "/profile/language", status: 503 })
  await page.getByRole("combobox", { name: "Language" }).click()
  await page.getByRole("option", { name: "Italiano" }).click()
  const retry = page.getByRole("alert").getByRole("button")
  await retry.waitFor()
  await page.getByRole("heading", { name: "Generali", level: 1 }).waitFor()
  await service.clearFaults()
  await retry.click()
  await retry.waitFor({ state: "detached" })
  const told = await service.requests("/profile/language")
  // Failed attempts may be in the list as well, so only the last one is looked at.
  assert.deepEqual(told.at(-1)?.body, { language: "it" })
  // The retry repeats the profile's part alone: the preferences are written once, not once per
  // attempt.
  assert.equal((await service.requests("/user/preferences")).filter(isChange).length, 1)
}

const isChange = ({ method }: { method: string }) => method === "PATCH"

async function takeTheData(page: Page, baseUrl: string, name: string) {
  await page.goto(`${baseUrl}/settings?section=privacy`)
  // The wait is set up together with the click, because a download that starts at once would
  // otherwise be missed.
  const [download] = await Promise.all([
    page.waitForEvent("download"),
    page.getByTestId("download-data-button").click(),
  ])
  assert.equal(download.suggestedFilename(), "caldrimo_data_export.zip")
  // path() resolves when the download has finished, so the archive is complete when it is read.
  const files = unzipSync(await readFile(await download.path()))
  const user = JSON.parse(strFromU8(files["core/user.json"]!))
  assert.equal(user.name, name)
}

async function deleteTheAccount(page: Page, baseUrl: string) {
  await page.getByTestId("delete-account-open").click()
  // A space in front and capitals are accepted: the address still counts as the right one, and the
  // password alone decides what follows.
  await page.getByTestId("delete-account-confirm-input").fill(` ${DEMO.email.toUpperCase()}`)
  await page.getByTestId("delete-account-password-input").fill("not my password")
  await page.getByTestId("delete-account-confirm").click()
  await page.getByTestId("delete-account-error").waitFor()
  // The wrong password stops it before any deletion is asked for. The address stays filled in, so
  // the second try enters just the password.
  assert.deepEqual((await serviceAt(baseUrl).requests("/account/deletion")).filter(isPost), [])

  await page.getByTestId("delete-account-password-input").fill(DEMO.password)
  await page.getByTestId("delete-account-confirm").click()
  await page.getByTestId("delete-account-grace").waitFor()

  // "Esci" is the button's name now that the interface is Italian.
  await signOut(page, baseUrl, "Esci")
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/settings?section=privacy`)
  await page.getByTestId("delete-account-cancel-grace").click()
  // The card is back in place of the notice, so the deletion was still open to recall after
  // signing out and in again.
  await page.getByTestId("delete-account-card").waitFor()
}

const isPost = ({ method }: { method: string }) => method === "POST"
