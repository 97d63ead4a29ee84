/*
 * Holds one long conversation on a phone-sized page while the service's control interface sets
 * readings, slows the answers or makes them fail. Each question takes two steps: ask writes it and
 * waits for the privacy note, and confirm lets it go. What the chat claims is compared with the
 * relay state that the service holds. Later steps need the earlier ones to have ended, since the
 * mode, the open drawer and a running answer carry over.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { DESK, openPage, PHONE, signIn } from "../browser"
import { serviceAt } from "../service"

const TENT = "Flower tent"

/**
 * Returns with the question still held back, so a test can look at the service or prepare a
 * failure before calling confirm.
 */
async function ask(page: Page, question: string) {
  const field = page.getByRole("textbox", { name: "Write a message…" })
  await field.fill(question)
  await field.press("Enter")
  await page.getByText("Before using an external enhancement").waitFor()
}
/**
 * Serves the privacy note and the proposed valve action alike, as both have a button of this name;
 * the last one is the newest.
 */
const confirm = (page: Page) =>
  page.getByTestId("chat-messages").getByRole("button", { name: "Confirm" }).last().click()
const shown = (page: Page, text: string | RegExp) => page.getByText(text).last().waitFor()

/** The home card stood behind the chat all the time: it must learn that the valve is manual now. */
async function closeValveAtHome(page: Page) {
  await page.getByTestId("chat-header-close").click()
  const card = page.getByTestId("ov2-device-card").filter({ hasText: TENT })
  await card.locator("[data-testid=ov2-relay-1][data-state=on]").click()
  await card.locator("[data-testid=ov2-relay-1][data-state=off]").waitFor()
  await page.getByTestId("ai-avatar-btn").click()
}

/** Asks about a room, lets the assistant act, and goes on after everything that can interrupt it. */
export async function run(browser: Browser, baseUrl: string) {
  const service = serviceAt(baseUrl)
  const page = await openPage(browser, { url: baseUrl, size: PHONE })
  // With motion the home screen goes on to the next device by itself.
  await page.emulateMedia({ reducedMotion: "reduce" })
  const scripts: string[] = []
  page.on("request", (request) => scripts.push(request.url()))
  await signIn(page, baseUrl)
  await service.setReadings(TENT, { co2_ppm: 612 })
  await page.getByTestId("ai-avatar-btn").waitFor()
  // Scripts that the home screen still fetches must arrive before the count is taken, or they
  // would pass for the chat's.
  await page.waitForLoadState("networkidle")
  const before = scripts.length
  await page.getByTestId("ai-avatar-btn").click()
  await page.getByTestId("ai-empty-state").waitFor()
  const loaded = scripts.slice(before).filter((url) => url.endsWith(".js"))
  assert(loaded.length > 0, "the chat is loaded at its first opening only")

  await page.getByTestId("chat-mode-agent").click()
  await ask(page, "How much CO2 is in the flower tent?")
  assert.deepEqual(await service.requests("/chat/message"), [], "nothing leaves before the yes")
  await confirm(page)
  await shown(page, /is 612 ppm right now/)
  await shown(page, `Open the CO₂ valve of ${TENT}`)
  // Proposing isn't acting: the valve stays shut until the second yes. Index 0 here is relay 1 on
  // the card.
  assert.equal((await service.device(TENT)).relays[0], false)
  await confirm(page)
  await shown(page, "Action executed")
  assert.equal((await service.device(TENT)).relays[0], true, "the relay has switched")
  await closeValveAtHome(page)
  assert.equal((await service.device(TENT)).relays[0], false, "home can take it back")

  // Slow words keep the answer running while the drawer is closed and opened again, so there is
  // still something to stop.
  await service.assistant({ wordMs: 150 })
  await ask(page, "How are my rooms?")
  await confirm(page)
  await shown(page, /Here is what/)
  await page.getByTestId("chat-header-close").click()
  await page.getByTestId("ai-chat-drawer").waitFor({ state: "hidden" })
  await page.getByTestId("ai-avatar-btn").click()
  await shown(page, /Here is what/)
  await page.getByTestId("chat-stop-button").click()
  await ask(page, "And the humidity in the veg room?")
  // Set before the yes, because the request leaves with it. The single fate is used up by this
  // try, and the next one gets through.
  await service.assistant({ wordMs: 10, fates: ["cut"] })
  await confirm(page)
  await shown(page, "Connection error. Try again.")
  await page.getByTestId("chat-error").getByRole("button", { name: "Retry" }).click()
  const field = page.getByRole("textbox", { name: "Write a message…" })
  // Retry only puts the question back into its field; sending it takes Enter and a new yes.
  assert.equal(await field.inputValue(), "And the humidity in the veg room?")
  await field.press("Enter")
  await confirm(page)
  await shown(page, /The humidity in Veg room is .* % right now/)

  // Each refusal puts the chat back into ask mode, so agent mode is chosen anew in the second
  // round.
  for (const question of ["Is it dry in the veg room?", "And how humid exactly?"]) {
    await service.assistant({ fates: ["agent_not_enabled"] })
    await page.getByTestId("chat-mode-agent").click()
    await ask(page, question)
    await confirm(page)
    await page.locator('[data-testid="chat-mode-ask"][aria-pressed="true"]').waitFor()
    // The answer has to end before the next question is written.
    await page.getByTestId("chat-stop-button").waitFor({ state: "hidden" })
  }

  await service.assistant({ demandsConsent: true })
  await ask(page, "How warm is it in the flower tent?")
  await confirm(page)
  // The service's own demand comes after the yes in the chat, and the question is answered without
  // being typed again.
  await page.getByRole("button", { name: "Accept" }).click()
  await shown(page, /The temperature in Flower tent is/)

  await page.getByTestId("chat-panel-menu-trigger").click()
  await page.getByTestId("chat-panel-menu-item-history").click()
  await page.getByRole("button", { name: /Why was it so humid/ }).click()
  await shown(page, /The dehumidifier started/)
  // The chat stays open when the window grows, and its context follows the navigation beside it.
  await page.setViewportSize(DESK)
  await page.getByRole("button", { name: "Devices", exact: true }).click()
  await shown(page, "Context: Devices")
  await page.context().close()
}
