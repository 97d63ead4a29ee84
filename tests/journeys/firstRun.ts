import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { acceptFirstRun, DEMO, DESK, openPage, PHONE, signIn } from "../browser"
import { serviceAt } from "../service"

const NEWCOMER = { name: "Nora Vidal", email: "nora@caldrimo.test", password: "Seedlings-2" }
const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }

/** A new grower's way into the app on the phone, and what may step in their way at the desk. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const phone = await openPage(browser, { url: baseUrl, size: PHONE })
  await agrees(phone)
  await signsUp(phone, baseUrl)
  await isShownAround(phone)
  await phone.context().close()
  await seesFirstReading(browser, baseUrl)

  await choosesNewPassword(browser, baseUrl)
  await waitsOutTheSplash(browser, baseUrl)
  await usesTheDesk(browser, baseUrl)
}

const press = (page: Page, name: string | RegExp) =>
  page.getByRole("button", { name, exact: true }).click()

async function agrees(page: Page) {
  await page.getByTestId("splash-screen").waitFor()
  const proceed = page.getByRole("button", { name: "Continue" })
  await proceed.waitFor()
  assert.ok(await proceed.isDisabled(), "nobody continues without agreeing")
  await press(page, "Privacy policy")
  await page.getByTestId("privacy-policy-modal").getByRole("button", { name: "Close" }).click()
  await page.getByRole("checkbox").check()
  await proceed.click()
}

async function signsUp(page: Page, baseUrl: string) {
  await press(page, /create an account/i)
  await page.getByLabel("Name").fill(NEWCOMER.name)
  await page.getByLabel("Email").fill(NEWCOMER.email)
  for (const field of await page.locator("input[type=password]").all()) {
    await field.fill(NEWCOMER.password)
  }
  await press(page, "Create account")
  await press(page, "I've verified it")
  await page.getByText("Email not verified yet").waitFor()

  await followMail(page, baseUrl, NEWCOMER.email)
  await press(page, "I've verified it")
  await page.waitForURL("**/overview")
}

async function isShownAround(page: Page) {
  await press(page, "Next")
  await press(page, "Next")
  await press(page, "Start growing")
  await page.getByTestId("ov2-no-devices").waitFor()
  await page.reload()
  await page.getByTestId("ov2-no-devices").waitFor()
  assert.equal(await page.getByRole("dialog").count(), 0, "nobody is shown around twice")
}

async function seesFirstReading(browser: Browser, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await service.addDevices(1, undefined, NEWCOMER.email)
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  await signIn(page, baseUrl, NEWCOMER)
  const co2 = page.getByTestId("ov2-metric-co2")
  await co2.getByText(/\d/).first().waitFor()
  await service.setReadings("Flower tent 1", { co2_ppm: 1337 })
  await co2.getByText("1337").waitFor()
  await page.context().close()
}

/** Opens the link in the last mail in a tab of its own. */
async function followMail(page: Page, baseUrl: string, to: string): Promise<Page> {
  const mail = (await serviceAt(baseUrl).mails()).findLast((one) => one.to === to)
  assert.ok(mail, `a mail to ${to}`)
  const tab = await page.context().newPage()
  await tab.goto(mail.link)
  return tab
}

async function choosesNewPassword(browser: Browser, baseUrl: string) {
  const { email } = NEIGHBOUR
  const page = await openPage(browser, { url: "about:blank", size: PHONE })
  await acceptFirstRun(page)
  await page.goto(`${baseUrl}/welcome`)
  await page.getByLabel("Email").fill(email)
  await page.locator("input[type=password]").fill("Forgotten-1")
  await press(page, "Sign in")
  await page.getByText("Invalid email or password").waitFor()

  await press(page, /forgot/i)
  await press(page, "Send link")
  await page.getByText("Check your inbox").waitFor()
  const tab = await followMail(page, baseUrl, email)
  await tab.locator("input[type=password]").fill(NEWCOMER.password)
  await press(tab, "Save")
  await tab.getByText("Saved.").waitFor()
  await signIn(page, baseUrl, { email, password: NEWCOMER.password })
  await page.context().close()
}

/** The sign-in screen lies beneath it already, and is taller than this window. */
async function waitsOutTheSplash(browser: Browser, baseUrl: string) {
  const page = await openPage(browser, { url: "about:blank", size: { width: 1366, height: 500 } })
  await acceptFirstRun(page)
  // With time standing still, the splash stays however slow this machine is.
  await page.clock.pauseAt(Date.now() + 60_000)
  await page.goto(`${baseUrl}/welcome`)
  const logo = page.locator(".welcome-logo")
  for (let tries = 0; tries < 200 && (await logo.count()) === 0; tries++) {
    await page.clock.runFor(10)
    await page.waitForTimeout(100)
  }
  const entrance = () => logo.evaluate((one) => getComputedStyle(one).animationPlayState)
  assert.equal(await entrance(), "paused")
  assert.equal(await page.evaluate(() => document.documentElement.scrollHeight), 500)

  await page.clock.resume()
  await page.getByTestId("splash-screen").waitFor({ state: "detached" })
  assert.equal(await entrance(), "running")
  await page.context().close()
}

async function usesTheDesk(browser: Browser, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await service.advertise({ triggerEveryNTabs: 2, displayDurationSeconds: 60 })
  const page = await openPage(browser, { url: "about:blank", size: DESK })
  await signIn(page, baseUrl)

  const sidebar = page.getByTestId("desktop-sidebar")
  await press(page, "Close sidebar")
  await page.reload()
  await sidebar.waitFor()
  assert.equal((await sidebar.boundingBox())?.width, 76, "the sidebar stays collapsed")

  await page.getByTestId("desktop-nav-devices").click()
  await page.waitForURL("**/devices")
  await page.getByTestId("desktop-nav-settings").click()
  await page.getByTestId("marketing-interstitial").waitFor()
  await page.keyboard.press("Escape")
  await page.waitForURL("**/settings")

  await termsComeFirst(page, baseUrl)
  await page.context().close()
}

async function termsComeFirst(page: Page, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await press(page, "Log Out")
  const question = page.getByRole("alertdialog", { name: "Log Out" })
  await question.waitFor()
  await service.demandTerms()
  // The bell reads the inbox again, and that is refused.
  await service.notify({ title: "Water tank empty" })

  const terms = page.getByTestId("terms-reaccept-modal")
  await terms.waitFor()
  await page.keyboard.press("Escape")
  await page.getByTestId("terms-reaccept-accept").focus()
  await page.keyboard.press("Enter")
  await terms.waitFor({ state: "detached" })
  await question.locator(":focus").waitFor()
  await page.keyboard.press("Escape")
  await question.waitFor({ state: "detached" })
}
