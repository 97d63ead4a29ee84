/*
 * Leads one page through registration, token renewal, new terms, a notification, a failing service
 * and a change of user. The parts run in this order on the same page and build on each other: the
 * dark theme chosen while accepting the terms is what the last part expects to be gone. A part
 * that sets a fault clears it before it ends, or the next would meet it.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { DEMO, DESK, openPage, signIn, signOut } from "../browser"
import { serviceAt } from "../service"

const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }
const DEVICE = "Flower tent"
const DEVICES = "/devices/mvp"

/** A session through everything that can happen to it, from the first sign-in to the next user's. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl, size: DESK })

  // Comes before the sign-in, which then has to register the tenant, and do so once.
  await service.tenantNotFound()
  await signIn(page, baseUrl)
  assert.equal((await service.requests("/auth/register")).length, 1)

  await renewsOnce(page, baseUrl)
  await acceptsTermsInPassing(page, baseUrl)
  await showsNotifications(page, baseUrl)
  await survivesAnAbsentService(page, baseUrl)
  await leavesNothingBehind(page, baseUrl)
}

async function renewsOnce(page: Page, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await service.expireTokens()
  // The counts below are to hold this part's requests alone, without those of the sign-in.
  await service.forgetRequests()
  // Slow answers: the screen has sent everything before the first refusal arrives.
  await service.fault({ path: "/api/v1", delayMs: 1500 })
  // Listened for before the page is opened, or the answer could pass unseen. The refusals with 401
  // aren't ok(), so this waits for a list fetched with a renewed token.
  const listed = page.waitForResponse((answer) => answer.ok() && answer.url().endsWith(DEVICES))
  await page.goto(`${baseUrl}/devices`)
  await listed
  await service.clearFaults()

  // With a single refusal, one renewal would prove nothing. If three requests come back with 401,
  // there must still be exactly one call to /auth/refresh.
  const refused = (await service.requests()).filter(({ status }) => status === 401)
  assert.ok(refused.length > 1, "the screen sends several requests with the expired token")
  assert.equal((await service.requests("/auth/refresh")).length, 1)
}

async function acceptsTermsInPassing(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/settings?section=general`)
  const theme = page.getByRole("combobox", { name: "Appearance" })
  await theme.waitFor()
  await theme.click()
  // Any request would bring the terms up, before the choice is made; only the theme's is to do so.
  const others = /\/api\/v1\/(?!user\/preferences)/
  // The list of themes is already open, so nothing but the choice is left to do. A request to
  // /api/v1/devices is now dropped, while /api/v1/user/preferences gets through.
  await page.route(others, (route) => route.abort())
  await serviceAt(baseUrl).demandTerms()
  await page.getByRole("option", { name: "Dark" }).click()
  await page.getByTestId("terms-reaccept-accept").waitFor()
  await page.unroute(others)
  await page.getByTestId("terms-reaccept-accept").click()
  // The choice that met the new terms has to take effect without being made again.
  await page.waitForFunction(() => document.documentElement.classList.contains("dark"))
}

async function showsNotifications(page: Page, baseUrl: string) {
  const badge = page.getByTestId("notification-unread-badge")
  const unread = async () => Number(await badge.textContent())
  await badge.waitFor()
  const before = await unread()

  await serviceAt(baseUrl).notify({ title: "Water tank empty" })
  await page.getByTestId("notification-bell").click()
  await page.getByText("Water tank empty").click({ timeout: 15_000 })
  // Reading the message takes the count back: from 2 to 3 when it arrives, and to 2 again. The
  // function runs in the page and can't see `before`, so the number is handed over as text.
  await page.waitForFunction(
    ([selector, count]) => document.querySelector(selector)?.textContent === count,
    ["[data-testid=notification-unread-badge]", String(before)] as const,
  )
  await page.reload()
  await badge.waitFor()
  assert.equal(await unread(), before)
}

async function survivesAnAbsentService(page: Page, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await page.goto(`${baseUrl}/devices`)
  await page.getByText(DEVICE).first().waitFor()
  // Both together: the old token no longer works, and the service answers 503. The device must
  // still show after the reload.
  await service.expireTokens()
  await service.fault({ path: "/api/v1", status: 503 })

  await page.reload()
  await page.getByText(DEVICE).first().waitFor()
  // That something doesn't happen can't be waited for, so a late redirect to the sign-in gets
  // three seconds to show itself.
  await page.waitForTimeout(3000)
  assert.match(page.url(), /\/devices/, "a service that fails doesn't sign anybody out")
  await service.clearFaults()
}

async function leavesNothingBehind(page: Page, baseUrl: string) {
  await signOut(page, baseUrl)
  await page.waitForFunction(() => document.documentElement.className === "")

  await signIn(page, baseUrl, NEIGHBOUR)
  await page.goto(`${baseUrl}/devices`)
  // count() doesn't wait, and a page that is still blank would pass. The heading and the pause
  // give the devices time to appear.
  await page.getByRole("heading").first().waitFor()
  await page.waitForTimeout(2000)
  assert.equal(await page.getByText(DEVICE).count(), 0, "the last user's devices are gone")
}
