/*
 * One grower leaves an area, a task, a sent message and an unsent one on a tablet, then signs out.
 * The neighbour signs in on the same page and looks at the notifications, at each screen in the
 * list and at the browser's storage for words of the first. At the end the first grower returns
 * and must find the area again, so hiding it by deleting it would fail too.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { addTask, createArea } from "../areasPage"
import { DEMO, openPage, signIn, signOut } from "../browser"

const TABLET = { width: 1180, height: 820 }
const NEIGHBOUR = { ...DEMO, email: "neighbour@caldrimo.test" }
/** In everything that the first grower writes, and in what belongs to them at the service. */
const FIRST_GROWERS = /Robin|grower@caldrimo|Flower tent|Veg room/
const FIRST_ID = "2b9f6f0a-3c1d-4f6e-8b7a-000000000001"
const SCREENS = [
  "overview",
  "rooms",
  "devices",
  "organizer",
  "automation",
  "history",
  "experts",
  "chat",
  "settings",
]

/** A tablet that two tenants share: the second never meets anything of the first. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: TABLET })
  await signIn(page, baseUrl)
  await leaveTraces(page, baseUrl)
  await signOut(page, baseUrl)

  await signIn(page, baseUrl, NEIGHBOUR)
  await page.getByTestId("notification-bell").click()
  await showsNothingOfTheFirst(page, "notifications")
  for (const screen of SCREENS) {
    await page.goto(`${baseUrl}/${screen}`)
    // A screen that is still loading shows nothing of anybody and would pass, so the text is read
    // when the network has gone quiet.
    await page.waitForLoadState("networkidle")
    await showsNothingOfTheFirst(page, screen)
  }
  // Searched after the screens, so that what they wrote while open is covered too. Something of
  // the first grower may stay in storage, but only under a key that carries their id.
  for (const key of await placesHolding(page, FIRST_GROWERS)) {
    assert.ok(key.includes(FIRST_ID), `${key} is the first grower's alone`)
  }

  // The neighbour's interface is in Italian, unlike the first grower's, so the button has another
  // name.
  await signOut(page, baseUrl, "Esci")
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/rooms`)
  await page.getByText("Robin's tent").waitFor()
}

/**
 * Each text typed here contains "Robin", which the pattern looks for. A new trace needs a word
 * that the pattern knows, or it goes unnoticed.
 */
async function leaveTraces(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/rooms`)
  await createArea(page, "Robin's tent")
  await page.getByTestId("room-card-enter-canvas").click()
  await addTask(page, "Robin's task")

  await page.goto(`${baseUrl}/chat`)
  const field = page.getByRole("textbox", { name: "Write a message…" })
  await field.fill("What did Robin forget?")
  await field.press("Enter")
  // last() picks the newest question in the conversation, should older ones still have their
  // button.
  await page.getByTestId("chat-messages").getByRole("button", { name: "Confirm" }).last().click()
  await page.getByTestId("chat-stop-button").waitFor({ state: "hidden" })
  await field.fill("Robin hasn't sent this")
}

async function showsNothingOfTheFirst(page: Page, screen: string) {
  // match() gives null when nothing is found, and the comparison is then undefined with undefined.
  // Otherwise the failure names the word that showed up.
  const found = (await page.locator("body").innerText()).match(FIRST_GROWERS)
  assert.equal(found?.[0], undefined, `on ${screen}`)
}

/** The keys of what is kept beside the databases, each of which belongs to one grower, and holds this. */
function placesHolding(page: Page, pattern: RegExp): Promise<string[]> {
  // Only the pattern's source goes to the page, so flags such as `i` would be lost on the way.
  return page.evaluate((source) => {
    const pattern = new RegExp(source)
    return [localStorage, sessionStorage].flatMap((storage) =>
      Object.keys(storage).filter((key) => pattern.test(storage.getItem(key) ?? "")),
    )
  }, pattern.source)
}
