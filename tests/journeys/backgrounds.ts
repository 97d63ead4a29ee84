/*
 * Visits several screens at desktop size and reads the pixels of the canvas behind them to see
 * that something is drawn and changes. It then takes the motion away in two ways: the system's
 * wish for less of it removes the moving pictures but keeps the venation, while the app's own
 * switch removes that too and stops the controls from gliding.
 */
import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { DESK, openPage, signIn } from "../browser"

const BACKGROUND = "#tab-background-canvas"

/** The pictures behind the screens: one at a time, always moving, and gone when nobody wants them. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl, size: DESK })
  await signIn(page, baseUrl)
  await page.goto(`${baseUrl}/devices`)
  await drawsAndMoves(page)

  for (const tab of ["organizer", "areas", "settings"]) {
    await page.getByTestId(`desktop-nav-${tab}`).click()
    // A different width for each tab makes the picture adapt: 9 letters give 1280, 5 give 1200 and
    // 8 give 1260.
    await page.setViewportSize({ width: 1100 + 20 * tab.length, height: 700 })
    await drawsAndMoves(page)
  }
  const [background, main] = await Promise.all([
    page.locator(BACKGROUND).boundingBox(),
    page.locator("main").boundingBox(),
  ])
  assert.deepEqual(background, main, "the picture fills what the screen has")

  await page.emulateMedia({ reducedMotion: "reduce" })
  await page.locator(BACKGROUND).waitFor({ state: "detached" })
  await page.getByTestId("silhouette-parade").waitFor({ state: "detached" })
  await page.getByTestId("venation-canvas").waitFor()
  await page.emulateMedia({ reducedMotion: "no-preference" })
  await page.getByTestId("silhouette-parade").waitFor()
  await drawsAndMoves(page)

  await page.goto(`${baseUrl}/settings?section=general`)
  await drawsAndMoves(page)
  const effects = page.getByRole("switch", { name: "Interface effects" })
  // Reads the style anew at each call, so it can be compared before and after the switch.
  const glideOf = () => effects.evaluate((button) => getComputedStyle(button).transitionDuration)
  assert.notEqual(await glideOf(), "0s")
  await effects.click()
  for (const canvas of [BACKGROUND, "[data-testid=venation-canvas]"]) {
    await page.locator(canvas).waitFor({ state: "detached" })
  }
  assert.equal(await glideOf(), "0s", "controls don't glide without effects")
  await page.context().close()
}

async function drawsAndMoves(page: Page) {
  await page.locator(BACKGROUND).waitFor()
  assert.equal(await page.locator(BACKGROUND).count(), 1)
  await page.waitForFunction(
    (selector) => {
      const canvas = document.querySelector<HTMLCanvasElement>(selector)
      const pen = canvas?.getContext("2d")
      // A canvas without width has no pixels to read, and getImageData would throw.
      if (!canvas?.width || !pen) return false
      const { data } = pen.getImageData(0, 0, canvas.width, canvas.height)
      const isEmpty = data.every((value) => value === 0)
      // The picture is kept on the window between two polls, 300 ms apart. One of another size has
      // another length and isn't compared, so a resize alone doesn't count as movement.
      const before = window.lastPicture
      window.lastPicture = data
      return !isEmpty && before?.length === data.length && before.some((v, at) => v !== data[at])
    },
    BACKGROUND,
    { polling: 300 },
  )
}

declare global {
  interface Window {
    lastPicture?: Uint8ClampedArray
  }
}
