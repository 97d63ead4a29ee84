import { readdirSync } from "node:fs"
import { gzipSync } from "node:zlib"
import type { Browser, Response } from "playwright-core"
import { acceptFirstRun, PHONE } from "../browser"
import { type Figure, kB, seconds } from "./figure"
import { slowProcessor } from "./signedIn"

const RUNS = 3
// What the splash and the entrance of the sign-in card last by design.
const SPLASH_MS = 2800 + 600
const ENTRANCE_MS = 3200
const TEXT_TABLE = new RegExp(`/(${readdirSync("src/i18n/locales").join("|")})-[\\w-]+\\.js$`)

export async function measureStartUp(browser: Browser, baseUrl: string): Promise<Figure[]> {
  const runs = []
  for (let run = 0; run < RUNS; run++) runs.push(await startOnce(browser, baseUrl))
  const best = runs.reduce((left, right) => (left.usableMs < right.usableMs ? left : right))
  return [
    {
      name: "JavaScript before the sign-in screen, compressed",
      value: kB(best.program),
      aim: "under 250 kB",
    },
    { name: "  text tables beside it", value: kB(best.texts), aim: "" },
    {
      name: "Sign-in screen usable, processor slowed 4 times",
      value: seconds(best.usableMs),
      aim: `includes ${seconds(SPLASH_MS)} splash and ${seconds(ENTRANCE_MS)} entrance`,
    },
    {
      name: "  without these motions",
      value: seconds(best.usableMs - SPLASH_MS - ENTRANCE_MS),
      aim: "under 1 s",
    },
  ]
}

async function startOnce(browser: Browser, baseUrl: string) {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true, locale: "en-GB" })
  const page = await context.newPage()
  await acceptFirstRun(page)
  await slowProcessor(page, 4)
  const scripts: Response[] = []
  let usable = false
  page.on("response", (response) => {
    if (!usable && response.url().endsWith(".js")) scripts.push(response)
  })
  await page.goto(`${baseUrl}/welcome`)
  const usableMs = await page.evaluate(async () => {
    while (
      !document.querySelector("input[type=email]")?.checkVisibility({ visibilityProperty: true })
    ) {
      await new Promise(requestAnimationFrame)
    }
    return performance.now()
  })
  usable = true
  // Read only now: it would slow down what is measured.
  const loaded = await Promise.all(
    scripts.map(async (script) => ({
      url: script.url(),
      size: gzipSync(await script.body()).length,
    })),
  )
  await context.close()
  const sizeOf = (isText: boolean) =>
    loaded
      .filter(({ url }) => TEXT_TABLE.test(url) === isText)
      .reduce((sum, { size }) => sum + size, 0)
  return { usableMs, program: sizeOf(false), texts: sizeOf(true) }
}
