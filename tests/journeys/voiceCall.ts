/*
 * Holds a call with the assistant in a browser of its own, with a spoken question, a reply heard
 * to its end, a reply cut short by a voice, and hanging up. Scripts put into the page provide the
 * voice and record microphones and sounds in `window.heard`; the journey reads that record to tell
 * what a listener would have noticed. The reply left to finish comes first, as the contrast to the
 * interrupted one.
 */
import assert from "node:assert/strict"
import type { Browser, Locator, Page } from "playwright-core"
import { launchBrowser, openPage, PHONE, signIn } from "../browser"
import { bundle } from "../hosts/installHost"
import { serviceAt } from "../service"

declare global {
  interface Window {
    speak(): Promise<void>
    heard: { tracks: MediaStreamTrack[]; played: boolean[] }
  }
}

/** Notes each open microphone, and for each sound whether it was played to its end. */
function listenToThePage() {
  // This function is sent to the page as text, so it can use nothing from this module but types.
  // It runs anew in each document, and the record starts empty there.
  const heard: Window["heard"] = { tracks: [], played: [] }
  window.heard = heard
  const { mediaDevices } = navigator
  // Bound, because the browser's function fails when it is called without its own object.
  const open = mediaDevices.getUserMedia.bind(mediaDevices)
  mediaDevices.getUserMedia = async (wanted) => {
    const stream = await open(wanted)
    heard.tracks.push(...stream.getTracks())
    return stream
  }
  const { play } = HTMLMediaElement.prototype
  HTMLMediaElement.prototype.play = function () {
    // push() returns the new length, so the first sound gets 1 - 1 = 0 as its place. It stays
    // false unless the sound reaches its end.
    const sound = heard.played.push(false) - 1
    this.addEventListener("ended", () => {
      heard.played[sound] = true
    })
    return play.call(this)
  }
}

const reaches = (page: Page, state: string) =>
  page.locator(`[data-testid=voice-call-panel][data-state=${state}]`).waitFor()
const played = (page: Page) => page.evaluate(() => window.heard.played)

/** Speaks until it is understood: on a busy machine the page may have missed the voice. */
async function say(page: Page, understood: Locator) {
  // Has no limit of its own: each try waits 15 seconds, and the journey's time limit in run.ts
  // ends it if nothing is ever understood.
  for (;;) {
    await page.evaluate(() => window.speak())
    const isUnderstood = await understood.waitFor({ timeout: 15_000 }).then(
      () => true,
      () => false,
    )
    if (isUnderstood) return
  }
}

/** Talks with the assistant beside a running fan, interrupts it and hangs up; nothing listens afterwards. */
export async function run(_: Browser, baseUrl: string) {
  // The browser handed in goes unused, because the autoplay flag can only be given at launch.
  const browser = await launchBrowser("--autoplay-policy=no-user-gesture-required")
  try {
    await talk(await openPage(browser, { url: "about:blank", size: PHONE }), baseUrl)
  } finally {
    await browser.close()
  }
}

async function talk(page: Page, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await service.assistant({ wordMs: 10 })
  // What the service will have understood, in the order in which the phrases are spoken below.
  await service.hears("How warm is it in the flower tent?", "How are my rooms?", "Stop, thank you.")
  // Both scripts go in while the page is still blank: they run in documents opened afterwards, the
  // first of them at the sign-in.
  await page.addInitScript({ content: await bundle("tests/microphonePage.ts") })
  await page.addInitScript(listenToThePage)
  await signIn(page, baseUrl)
  await page.getByTestId("ai-avatar-btn").click()
  await page.getByRole("button", { name: "Call ombri" }).click()
  await page.getByRole("button", { name: "Confirm" }).click()

  await page.locator("#tab-background-canvas").waitFor({ state: "detached" })
  const words = page.getByTestId("voice-call-text")
  const confirm = words.getByRole("button", { name: "Confirm" })
  await reaches(page, "listening")
  await say(page, words.getByText("How warm is it in the flower tent?"))
  assert.deepEqual(await service.requests("/chat/message"), [], "nothing leaves before the yes")
  await confirm.click()
  await reaches(page, "speaking")
  await words.getByText(/The temperature in Flower tent is/).waitFor()
  await reaches(page, "listening")
  const reply = await played(page)
  // every() is true for an empty list, so the length is checked as well: there was a reply, and
  // each of its sounds played to the end.
  assert(reply.length > 0 && reply.every(Boolean), "the fan doesn't interrupt the reply")

  await say(page, words.getByText("How are my rooms?"))
  await confirm.click()
  await reaches(page, "speaking")
  // Spoken while the reply is still sounding, so its last sound never reports an end.
  await say(page, words.getByText("Stop, thank you."))
  assert.equal((await played(page)).at(-1), false, "a voice interrupts the reply")

  await page.getByRole("button", { name: "Hang up" }).click()
  await page.getByTestId("voice-call-overlay").waitFor({ state: "hidden" })
  await page.locator("#tab-background-canvas").waitFor()
  const tracks = await page.evaluate(() => window.heard.tracks.map(({ readyState }) => readyState))
  // One entry also means that a single track was opened for the whole call. The states are read in
  // the page, since tracks themselves can't be handed out of it.
  assert.deepEqual(tracks, ["ended"], "the microphone is off")
}
