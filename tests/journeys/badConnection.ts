/*
 * Plays a phone whose network is slow, absent, replaced by a portal or silent, and compares what
 * the screens say with what the service holds. The app's own files are answered from memory, so
 * only calls to the service suffer. The steps share one page and one service and must run in this
 * order: moveIn switches on what the later ones use, and values, photo, task and note are carried
 * from one to the next. Time is moved by 2, 3 and 16 days, which makes the three weeks.
 */
import assert from "node:assert/strict"
import type { Browser, BrowserContext, Page } from "playwright-core"
import { letTimePass } from "../../local-service/calendar"
import type { TeamItem } from "../../local-service/team/shared"
import { addTask, areaCard, createArea, givePhoto, placeDevice } from "../areasPage"
import { DEMO, PHONE, signIn } from "../browser"
import { enter, fieldOf, openController, openTab, saveStatus } from "../controllerPage"
import { installHost } from "../hosts/installHost"
import { type ServiceControl, serviceAt } from "../service"

const AREA = "Cellar"
const DEVICE = "Flower tent"
const NOTE = "Mites under the leaves"
const MINUTE = 60_000
const DAY = 1440 * MINUTE

/**
 * What each step needs; the page stays the same one throughout, so its memory lives on between
 * steps.
 */
interface Cellar {
  page: Page
  service: ServiceControl
  baseUrl: string
}

/**
 * Three weeks in a cellar at the edge of the net: nothing is lost, sent twice, called done when it
 * isn't, or shown as the present when it is old.
 */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const context = await browser.newContext({
    viewport: PHONE,
    hasTouch: true,
    locale: "en-GB",
    reducedMotion: "reduce",
  })
  await installHost(context, "phone")
  // Must come before the first page is opened, so that its very first files are already kept.
  await carryApp(context, baseUrl)
  const cellar = { page: await context.newPage(), service: serviceAt(baseUrl), baseUrl }

  await moveIn(cellar)
  await changesOverSlowLink(cellar)
  await changesInGap(cellar)
  await livesOffline(cellar)
  await meetsPortal(cellar)
  await hearsNoAnswer(cellar)
  await comesBack(cellar)
  await context.close()
}

/** A phone holds the app's own files, whatever the network does. */
async function carryApp(context: BrowserContext, baseUrl: string) {
  const { origin } = new URL(baseUrl)
  const files = new Map<string, { status: number; contentType: string; body: Buffer }>()
  // Paths that match go to the real network and fail with it; all others of this origin count as
  // files of the app.
  const isService = /^\/(api|ai)\/|^\/__|googleapis|^\/module-packages/
  await context.route(
    (url) => url.origin === origin && !isService.test(url.pathname),
    async (route) => {
      const url = route.request().url()
      // Kept under the full address, so a later load gets the same bytes without asking the server
      // again.
      const file = files.get(url) ?? (await download(url))
      files.set(url, file)
      // A page that waited for it may be gone by now.
      await route.fulfill(file).catch(() => undefined)
    },
  )
}

/**
 * This fetch runs in the test's own process, where setOffline of the browser context has no
 * effect. A file first needed while offline therefore still arrives.
 */
async function download(url: string) {
  const answer = await fetch(url)
  const body = Buffer.from(await answer.arrayBuffer())
  return { status: answer.status, contentType: answer.headers.get("content-type") ?? "", body }
}

async function moveIn({ page, baseUrl }: Cellar) {
  await signIn(page, baseUrl)
  await visit(page, "rooms")
  await createArea(page, AREA)
  await placeDevice(page, AREA, DEVICE)

  // The chart is filled while there is a network, so that livesOffline has old values to find
  // there.
  await visit(page, "history")
  await page
    .getByRole("region", { name: DEVICE })
    .getByRole("button", { name: /^Temp [\d.]+ °C/ })
    .click()
  await page.getByTestId("history-legend").getByText(/\d °C/).waitFor()

  await visit(page, "organizer")
  await page.getByTestId("legacy-empty").click()
  await page.getByTestId("organizer-privacy-open").click()
  // Reminders and the team are switched on here; without them reminderIsSet and the sharing of the
  // note would wait in vain.
  await page.getByTestId("privacy-reminders-toggle").click()
  await page.getByTestId("privacy-team-enable").click()
  await page.getByTestId("team-consent-check").click()
  await page.getByTestId("team-consent-accept").click()
  await page.getByTestId("privacy-team-status").waitFor()
}

const historyHeader = (page: Page) => page.getByTestId("history-chart-header")

async function changesOverSlowLink({ page, service, baseUrl }: Cellar) {
  await openController(page, baseUrl, DEVICE)
  await openTab(page, "co2")
  await fieldOf(page, "co2_setpoint").waitFor()

  // The first change is still on its way when the second one is made.
  await service.fault({ path: "/setpoint", method: "PUT", times: 1, delayMs: 4000 })
  await enter(page, "co2_setpoint", 950)
  // Proves that the first change is still under way, held back for 4 seconds, before the next is
  // typed.
  await saveStatus(page, "saving")
  await enter(page, "co2_setpoint", 1000)
  // What was read before the changes arrives after them.
  await service.fault({ path: "/setpoint", method: "GET", times: 1, delayMs: 3000 })
  // The late reading may still carry an older value. Neither it nor the delayed 950 may win: field
  // and service must end at 1000.
  await answerTo(page, "1000")
  await saveStatus(page, "saved")
  assert.equal(await askedOf(service), 1000)

  // The service hears of the change, and its answer gets lost.
  await service.fault({ path: "/setpoint", method: "PUT", times: 1, carriedOut: true, status: 504 })
  await enter(page, "co2_setpoint", 1050)
  // A 504 counts as an answer here as well. The service has 1050 by then, and the page must find
  // its way to "saved" although it was told of a failure.
  await answerTo(page, "1050")
  await saveStatus(page, "saved")
  assert.equal(await fieldOf(page, "co2_setpoint").inputValue(), "1050")
}

/**
 * Looks for the value in the text of the request's body, whatever the status of the answer is.
 */
const answerTo = (page: Page, value: string) =>
  page.waitForResponse((answer) => {
    const request = answer.request()
    return request.method() === "PUT" && request.postData()!.includes(value)
  })

/**
 * Asks the service itself, so a page that only believes it has saved can't pass.
 */
const askedOf = async (service: ServiceControl) =>
  (await service.device(DEVICE)).targets.co2_setpoint

/** What was typed stays in its field for days, and is sent when the grower says so. */
async function changesInGap(cellar: Cellar) {
  const { page, service } = cellar
  await page.context().setOffline(true)
  // Listening starts before the change is made, because offline the request can fail at once.
  const failed = page.waitForEvent("requestfailed", (request) => request.method() === "PUT")
  await enter(page, "co2_setpoint", 1100)
  await failed
  await saveStatus(page, "error")
  await letDaysPass(cellar, 2)
  await page.getByTestId("velkor-fan-32a").getByText("Offline").first().waitFor()

  await page.context().setOffline(false)
  await page.getByTestId("velkor-fan-32a").getByText("Offline").first().waitFor({ state: "hidden" })
  // Back online, the field shows 1100 while the service still has 1050. Only the click on "Try
  // again" brings them together.
  assert.equal(await fieldOf(page, "co2_setpoint").inputValue(), "1100")
  assert.equal(await askedOf(service), 1050, "nothing is sent behind the grower's back")
  await page.getByRole("button", { name: "Try again" }).click()
  await saveStatus(page, "saved")
  assert.equal(await askedOf(service), 1100)
}

async function livesOffline(cellar: Cellar) {
  const { page, baseUrl } = cellar
  await page.context().setOffline(true)
  await visit(page, "rooms")
  await givePhoto(page, AREA)
  await areaCard(page, AREA).getByTestId("room-card-enter-canvas").click()
  // The whole journey moves time by 21 days, so a task due in 30 is still ahead at its end.
  await addTask(page, "Harvest", new Date(Date.now() + 30 * DAY))
  await reminderIsSet(page)
  await visit(page, "organizer")
  await page.getByTestId("organizer-tab-notes").click()
  await page.getByTestId("add-note-btn").click()
  await page.getByTestId("note-content-input").fill(NOTE)
  await page.getByTestId("note-submit").click()
  await page.getByTestId("team-share-toggle").click()
  await page.getByTestId("team-share-status").getByText("Sending to Team").waitFor()

  await letDaysPass(cellar, 3)
  // A real start of the app without a network: everything shown from here on comes from what the
  // phone has stored.
  await page.goto(`${baseUrl}/rooms`)
  // Without a connection the device is neither online nor offline; the area must admit that it
  // doesn't know.
  await areaCard(page, AREA).locator("[data-chip-kind=unknown]").waitFor()
  await areaCard(page, AREA)
    .locator("img")
    .first()
    .evaluate((photo: HTMLImageElement) => photo.decode())
  // decode rejects when the picture can't be read, so an empty frame with a dead address wouldn't
  // pass as the photo.
  await areaCard(page, AREA).getByTestId("room-card-enter-canvas").click()
  await page.getByTestId("area-board-tasks").getByText("Harvest").waitFor()
  await page.locator("[data-testid^=area-board-device-][data-detected=false]").waitFor()

  await visit(page, "history")
  await page.getByTestId("history-chart-outdated").waitFor()
  // The old chart may be shown, but not under a title that calls it live.
  assert.equal(await historyHeader(page).getByText("Live").count(), 0)

  await visit(page, "chat")
  await question(page).fill("How humid is the cellar?")
  await question(page).press("Enter")
  await page.getByText("needs an internet connection").waitFor()
  await visit(page, "history")
  await visit(page, "chat")
  // The question couldn't be sent, and it must outlast a change to another tab and back.
  assert.equal(await question(page).inputValue(), "How humid is the cellar?")
}

/** Since the app was started: the phone wakes the grower without it, and without a network. */
const reminderIsSet = (page: Page) =>
  page.waitForFunction(() => window.fakePhone.callsOf("LocalNotifications", "schedule").length > 0)

const question = (page: Page) => page.getByRole("textbox", { name: "Write a message…" })

/** In the village's café a web page answers in the service's place. */
async function meetsPortal({ page, service }: Cellar) {
  // The portal stands in the way before the network returns, so no call can slip through to the
  // service in between. Its answers have status 200, fulfill's default, and only their content
  // shows that they are wrong.
  const everything = "**/{api,ai}/v1/**"
  await page
    .context()
    .route(everything, (route) =>
      route.fulfill({ contentType: "text/html", body: "<h1>Welcome to our café</h1>" }),
    )
  await page.context().setOffline(false)
  await visit(page, "devices")
  await page.getByRole("alert").getByText("Error loading devices").waitFor()
  // The error stands beside the devices known from before and doesn't replace them.
  await page.getByText(DEVICE, { exact: true }).first().waitFor()
  await visit(page, "organizer")
  await page.getByTestId("organizer-tab-notes").click()
  await page.getByTestId("team-share-status").getByText("Sending to Team").waitFor()
  // A friendly web page is no receipt: the note must go on waiting, and the service must have
  // none.
  assert.deepEqual(await sharedNotes(service), [])
  await page.context().unroute(everything)
}

/**
 * Lists each stored item, so a note that arrived twice would appear twice.
 */
const sharedNotes = async (service: ServiceControl) =>
  (await service.call<TeamItem[]>("GET", `/team/items?user=${DEMO.email}`)).map(
    ({ payload }) => (payload as { content: string }).content,
  )

/** The note arrives with the team, and the phone doesn't learn of it for two weeks. */
async function hearsNoAnswer(cellar: Cellar) {
  const { page, service } = cellar
  // Has no number of times, so every attempt is carried out and answered with 504 until
  // clearFaults.
  await service.fault({
    path: "/organizer-team/ops",
    method: "POST",
    carriedOut: true,
    status: 504,
  })
  await resume(page)
  // The page can't tell that the note has arrived, as it hears only failures; so the service is
  // asked.
  while ((await sharedNotes(service)).length === 0) await page.waitForTimeout(200)
  // The network goes before the fault does. In the other order a new attempt could get its answer
  // at once, and the two weeks of not knowing wouldn't happen.
  await page.context().setOffline(true)
  await service.clearFaults()
  await letDaysPass(cellar, 16)
}

/** The phone's app comes back to the front, which makes it look what is new. */
const resume = (page: Page) => page.evaluate(() => window.fakePhone.emit("App", "resume"))

async function comesBack({ page, service, baseUrl }: Cellar) {
  await page.context().setOffline(false)
  await page.goto(`${baseUrl}/organizer?view=notes`)
  await page.getByTestId("team-share-status").getByText("In Team").waitFor()
  // The phone still held the note as unsent, and yet exactly one is stored in the end: sending it
  // again after 16 days makes no second one.
  assert.deepEqual(await sharedNotes(service), [NOTE])
  // The app has just been started anew, so the reminder must have been handed to the phone again.
  await reminderIsSet(page)

  await visit(page, "history")
  await historyHeader(page).getByText("Live · 24H").waitFor()

  await visit(page, "chat")
  await question(page).fill("How much CO2 is in the flower tent?")
  await question(page).press("Enter")
  await page.getByTestId("chat-messages").getByRole("button", { name: "Confirm" }).click()
  await page.getByText(/is \d+ ppm right now/).waitFor()

  await visit(page, "rooms")
  await areaCard(page, AREA).locator("[data-chip-kind=online]").waitFor()
  await areaCard(page, AREA).getByTestId("room-card-enter-canvas").click()
  // The same marks that were "unknown" and undetected offline must turn round by themselves with
  // fresh readings.
  await page.locator("[data-testid^=area-board-device-][data-detected=true]").waitFor()
  await page.getByTestId("area-board-tasks").getByText("Harvest").waitFor()
}

/** Without starting the app anew. */
async function visit(page: Page, tab: string) {
  // Changes the tab inside the running app, which keeps its memory; page.goto would load it anew.
  // Without the function nothing happens, and the wait for the address fails.
  await page.evaluate((tab) => window.__setNavTab?.(tab), tab)
  await page.waitForURL(`**/${tab}*`)
}

async function letDaysPass({ page, service }: Cellar, days: number) {
  // The clock moves in three places: at the service, in every document opened later and in the one
  // open now. The init scripts add up: a page opened at the end runs them for 2, 3 and 16 days.
  await service.letTimePass(days * DAY)
  await page.context().addInitScript(letTimePass, days * DAY)
  await page.evaluate(letTimePass, days * DAY)
}
