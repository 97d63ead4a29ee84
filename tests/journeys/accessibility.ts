/*
 * Walks one browser page through the app's screens and gathers accessibility faults from each as
 * it goes. A screen is first brought to a known state by waiting for an element, then checked at
 * desk size in light colours and at phone size in dark ones. The faults collect in one list that
 * is compared with an empty one at the very end, so a single run reports them all. The steps share
 * the page and its session, so their order matters: the terms come before the sign-in, and the
 * sign-in before everything behind it.
 */
import assert from "node:assert/strict"
import { createRequire } from "node:module"
import type { AxeResults } from "axe-core"
import type { Browser, Page } from "playwright-core"
import { DESK, openPage, PHONE, signIn } from "../browser"
import { openController } from "../controllerPage"

declare global {
  interface Window {
    axe: typeof import("axe-core")
    __setNavTab?: (tab: string) => void
  }
}

/**
 * The path of the script inside the installed package. An ES module has no require of its own, so
 * one is made from this module's URL.
 */
const AXE = createRequire(import.meta.url).resolve("axe-core/axe.min.js")
const PLACES = [
  "organizer",
  "automation",
  "history",
  "shops",
  "extensions",
  "provisioning",
  "settings",
]
const CONTROLLER_TABS = ["overview", "co2", "fan", "light", "exits", "general"]

/** Every screen can be read and used by everybody, on phone and desk, by day and by night. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl })
  // Asks for reduced motion, so that screens which honour it aren't measured in the middle of an
  // animation.
  await page.emulateMedia({ reducedMotion: "reduce" })
  const faults: string[] = []
  // The screen's name goes in front of each fault, since the collected list no longer shows where
  // one came from.
  const check = async (screen: string) => {
    faults.push(...(await faultsOf(page)).map((fault) => `${screen}: ${fault}`))
  }

  await page.getByRole("checkbox").waitFor()
  await check("terms")
  await page.getByRole("checkbox").check()
  await page.getByRole("button", { name: "Continue" }).click()
  await page.locator("input[type=email]").waitFor()
  await check("sign-in")
  await page.getByRole("button", { name: /create an account/i }).click()
  await page.getByLabel("Name").waitFor()
  await check("sign-up")

  await signIn(page, baseUrl)
  await page.getByTestId("ov2-metric-co2").first().waitFor()
  await check("overview")
  // Opened and closed by keyboard alone: the focus has to move into the drawer and return to the
  // button, or one of the two waits times out.
  await page.getByTestId("ai-avatar-btn").press("Enter")
  await page.locator("[data-testid=ai-chat-drawer]:focus").waitFor()
  await page.keyboard.press("Escape")
  await page.locator("[data-testid=ai-avatar-btn]:focus").waitFor()
  for (const place of PLACES) {
    // The optional call does nothing if the page has no such function; the wait for the URL then
    // fails instead of checking the wrong place.
    await page.evaluate((tab) => window.__setNavTab?.(tab), place)
    await page.waitForURL(({ pathname }) => pathname === `/${place}`)
    await page.getByRole("heading", { level: 1 }).waitFor()
    await check(place)
  }
  await visitSettings(page, baseUrl, check)
  await page.goto(`${baseUrl}/chat`)
  await page.getByTestId("ai-empty-state").waitFor()
  await check("chat")
  await page.getByTestId("notification-bell").click()
  await page.getByText("Welcome to Caldrimo").waitFor()
  await check("notifications")

  await visitAreas(page, baseUrl, check)
  await visitDevices(page, baseUrl, check)
  await visitAutomation(page, baseUrl, check)

  assert.deepEqual(faults, [])
}

/**
 * Passed to the visits below, so that they add to the same list of faults.
 */
type Check = (screen: string) => Promise<void>

async function visitSettings(page: Page, baseUrl: string, check: Check) {
  await page.goto(`${baseUrl}/settings?section=general`)
  await page.getByRole("radio", { name: "Realistic" }).waitFor()
  await check("general settings")
  await page.getByTestId("settings-row-billing").click()
  await page.getByTestId("credits-history").waitFor()
  await check("billing")
  await page.getByTestId("settings-row-privacy").click()
  await page.getByTestId("delete-account-open").click()
  await page.getByTestId("delete-account-password-input").waitFor()
  await check("account deletion")
}

/**
 * The steps build on each other: the area created here is the one entered, given a device and then
 * opened as a plan.
 */
async function visitAreas(page: Page, baseUrl: string, check: Check) {
  await page.goto(`${baseUrl}/rooms`)
  await page.getByTestId("rooms-create-room").click()
  await page.getByLabel("Area name").fill("North tent")
  await check("new area")
  await page.getByRole("button", { name: "Create", exact: true }).click()
  await page.getByTestId("room-card-enter-canvas").waitFor()
  await check("areas")
  await page.getByTestId("room-card-enter-canvas").click()
  await page.locator("h1:focus").waitFor()
  await page.getByTestId("area-board-edit").click()
  await page.getByRole("switch", { name: "Flower tent", exact: true }).click()
  await page.getByTestId("area-board-device-count").getByText("1 device").waitFor()
  await check("area")
  await page.getByTestId("area-board-edit").click()
  await page.getByTestId("area-board-edit-plan").click()
  await page.getByTestId("canvas-toolbar").waitFor()
  // The toolbar can be there while the loading screen still covers the plan, so both are waited
  // for.
  await page.getByTestId("canvas-loading-screen").waitFor({ state: "hidden" })
  await page.locator("[data-testid=room-canvas-overlay] h1:focus").waitFor()
  await check("plan")
}

async function visitDevices(page: Page, baseUrl: string, check: Check) {
  await page.goto(`${baseUrl}/devices`)
  const alerts = page.getByRole("button", { name: "Alerts" }).first()
  await alerts.waitFor()
  await check("devices")
  await page.getByTestId("devices-view-list").click()
  await check("device list")
  // Goes back to the sections before the alerts button is pressed. The locator looks the button up
  // anew on each use, so it survives the change of view.
  await page.getByTestId("devices-view-sections").click()
  await alerts.click()
  await page.getByRole("dialog").waitFor()
  await check("alarms")
  await openController(page, baseUrl, "Flower tent")
  for (const tab of CONTROLLER_TABS) {
    await page.getByTestId(`velkor-fan-32a-tab-${tab}`).click()
    await check(`controller ${tab}`)
  }
}

async function visitAutomation(page: Page, baseUrl: string, check: Check) {
  await page.goto(`${baseUrl}/automation`)
  await page.getByTestId("automation-master-card").first().click()
  await page.getByTestId("master-config-save").waitFor()
  await check("routine")
  await page.goto(`${baseUrl}/logic`)
  await page.getByTestId("logic-topbar-funciones").waitFor()
  // One press of Tab from a freshly loaded editor must land inside it. Otherwise a keyboard user
  // would first move through controls that can't be seen.
  await page.keyboard.press("Tab")
  const isInEditor = await page.evaluate(() => !!document.activeElement?.closest(".logic-editor"))
  assert(isInEditor, "the keyboard doesn't reach the navigation that the editor covers")
  await page.getByTestId("logic-topbar-funciones").click()
  await page.getByTestId("logic-fn-logic.fan").click()
  await check("automation editor")
  await page.getByTestId("logic-node").click()
  await page.getByTestId("logic-schema-form").waitFor()
  await check("node settings")
}

/** What is wrong by day at the desk, and by night on the phone. */
async function faultsOf(page: Page): Promise<string[]> {
  // What comes late, such as a long list, brings faults of its own.
  await page.waitForFunction(isLoaded)
  // A full page load drops the injected script, while a change of view within the app keeps it, so
  // it is added only where it is missing.
  if (!(await page.evaluate(() => "axe" in window))) await page.addScriptTag({ path: AXE })
  const atDesk = await page.evaluate(findFaults)
  await page.setViewportSize(PHONE)
  await page.emulateMedia({ colorScheme: "dark" })
  const onPhone = [...(await page.evaluate(findFaults)), ...(await page.evaluate(findMisfits))]
  // Back to light and desk size, because the steps that follow go on with the same page. A fault
  // found in both passes is reported once.
  await page.emulateMedia({ colorScheme: "light" })
  await page.setViewportSize(DESK)
  return [...new Set([...atDesk, ...onPhone])]
}

/**
 * Runs in the page and is polled until true. Only the last dialog counts when one is open, so a
 * spinner in the page behind it doesn't hold up the check; hidden spinners are ignored too.
 */
function isLoaded(): boolean {
  const place = [...document.querySelectorAll("[role=dialog]")].at(-1) ?? document
  const waits = [...place.querySelectorAll("[aria-busy=true], .animate-spin")]
  return !waits.some((wait) => wait.checkVisibility({ visibilityProperty: true }))
}

/** What a pointer can hardly press, and what lies beside the screen. */
function findMisfits(): string[] {
  const place = [...document.querySelectorAll("[role=dialog]")].at(-1) ?? document
  const controls = place.querySelectorAll<HTMLInputElement>("button, input, select, textarea")
  const faults: string[] = []
  for (const control of controls) {
    // A press on its label reaches a control too, and some have an area larger than their look.
    const heights = [control, ...(control.labels ?? [])].map((one) => one.offsetHeight)
    // A height that isn't a number, such as "auto", parses to NaN and counts as 0.
    heights.push(Number.parseFloat(getComputedStyle(control, "::after").height) || 0)
    // Controls at most one pixel high are left out: they are hidden from sight, and something else
    // is pressed in their place.
    const isShown =
      control.offsetHeight > 1 && control.checkVisibility({ visibilityProperty: true })
    // The tallest target decides. A checkbox of 16 pixels with a label of 32 passes, while a
    // button of 20 without a larger ::after is a fault.
    if (isShown && Math.max(...heights) < 28) {
      faults.push(`too low to press: ${control.outerHTML.slice(0, 120)}`)
    }
  }
  if (document.documentElement.scrollWidth > innerWidth) faults.push("scrolls sideways")
  return faults
}

async function findFaults(): Promise<string[]> {
  // Some parts learn their size only as they are drawn.
  for (let frame = 0; frame < 2; frame++) await new Promise(requestAnimationFrame)
  // An open dialog hides the page, which has been checked by itself.
  const place = [...document.querySelectorAll("[role=dialog]")].at(-1) ?? document
  const { violations }: AxeResults = await window.axe.run(place, {
    resultTypes: ["violations"],
  })
  // Minor and moderate violations are dropped. The rest give one line per element, so a rule
  // broken in three places yields three faults.
  return violations
    .filter(({ impact }) => impact === "serious" || impact === "critical")
    .flatMap(({ id, nodes }) => nodes.map(({ target }) => `${id} ${target.join(" ")}`))
}
