import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, PHONE, signIn } from "../browser"
import { withMicrophone } from "../microphone"
import { serviceAt } from "../service"

/** Three questions beside a running fan; the last one is asked while the assistant is speaking. */
const TENT = { seconds: 46, speech: [1, 18, 32].map((at) => [at, at + 1]), fan: 0.1 }

declare global {
  interface Window {
    heard: { tracks: MediaStreamTrack[]; played: boolean[] }
  }
}

/** Notes each open microphone, and for each sound whether it was played to its end. */
function listenToThePage() {
  const heard: Window["heard"] = { tracks: [], played: [] }
  window.heard = heard
  const { mediaDevices } = navigator
  const open = mediaDevices.getUserMedia.bind(mediaDevices)
  mediaDevices.getUserMedia = async (wanted) => {
    const stream = await open(wanted)
    heard.tracks.push(...stream.getTracks())
    return stream
  }
  const { play } = HTMLMediaElement.prototype
  HTMLMediaElement.prototype.play = function () {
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

/** Talks with the assistant, interrupts it and hangs up; nothing listens afterwards. */
export async function run(_: Browser, baseUrl: string) {
  const service = serviceAt(baseUrl)
  await service.assistant({ wordMs: 10 })
  await service.hears("How warm is it in the flower tent?", "How are my rooms?", "Stop, thank you.")
  await withMicrophone(TENT, async (browser) => {
    const page = await openPage(browser, { url: baseUrl, size: PHONE })
    // A question that comes too late for a slow machine is asked again when the sound starts anew.
    page.setDefaultTimeout(60_000)
    await page.addInitScript(listenToThePage)
    await signIn(page, baseUrl)
    await page.getByTestId("ai-avatar-btn").click()
    await page.getByRole("button", { name: "Call ombri" }).click()
    await page.getByRole("button", { name: "Confirm" }).click()

    await page.locator("#tab-background-canvas").waitFor({ state: "detached" })
    const words = page.getByTestId("voice-call-text")
    const confirm = words.getByRole("button", { name: "Confirm" })
    await words.getByText("How warm is it in the flower tent?").waitFor()
    assert.deepEqual(await service.requests("/chat/message"), [], "nothing leaves before the yes")
    await confirm.click()
    await reaches(page, "speaking")
    await words.getByText(/The temperature in Flower tent is/).waitFor()
    await reaches(page, "listening")
    const reply = await played(page)
    assert(reply.length > 0 && reply.every(Boolean), "the fan doesn't interrupt the reply")

    await words.getByText("How are my rooms?").waitFor()
    await confirm.click()
    await reaches(page, "speaking")
    await words.getByText("Stop, thank you.").waitFor()
    assert.equal((await played(page)).at(-1), false, "a voice interrupts the reply")

    await page.getByRole("button", { name: "Hang up" }).click()
    await page.getByTestId("voice-call-overlay").waitFor({ state: "hidden" })
    await page.locator("#tab-background-canvas").waitFor()
    const tracks = await page.evaluate(() =>
      window.heard.tracks.map(({ readyState }) => readyState),
    )
    assert.deepEqual(tracks, ["ended"], "the microphone is off")
  })
}
