import type { Page } from "playwright-core"
import { DESK, PHONE } from "../browser"
import { serviceAt } from "../service"
import { type Figure, ms } from "./figure"
import { watchFrames } from "./frames"
import { openSignedIn, withOwnProfile } from "./signedIn"

const DEVICES = 1000
const SETTLE_MS = 15_000
const WATCH_MS = 20_000

/** 1,000 controllers, each reporting once a second, on the first screen after signing in. */
export async function measureOverview(baseUrl: string): Promise<Figure[]> {
  await serviceAt(baseUrl).addDevices(DEVICES, 1000)
  const figures: Figure[] = []
  for (const [name, size] of [
    ["desktop", DESK],
    ["phone", PHONE],
  ] as const) {
    const { perSecond, longest, busy } = await withOwnProfile(async (context) => {
      const page = await openSignedIn(context, baseUrl)
      await page.goto(`${baseUrl}/overview`)
      await page.locator("[data-testid=ov2-device-card][data-detected=true]").first().waitFor()
      await page.waitForTimeout(SETTLE_MS)
      return watchPage(page)
    }, size)
    figures.push({
      name: `Overview of ${DEVICES} devices reporting each second, ${name}`,
      value: `${Math.round(perSecond)} frames/s`,
      aim: `60 (longest ${ms(longest)}, page busy ${Math.round(busy * 100)} %)`,
    })
  }
  return figures
}

async function watchPage(page: Page) {
  const session = await page.context().newCDPSession(page)
  await session.send("Performance.enable")
  const workDone = async () => {
    const { metrics } = await session.send("Performance.getMetrics")
    return metrics.find(({ name }) => name === "TaskDuration")?.value ?? 0
  }
  const before = await workDone()
  const frames = await page.evaluate(watchFrames, WATCH_MS)
  return {
    perSecond: frames.length / (WATCH_MS / 1000),
    longest: Math.max(...frames),
    busy: ((await workDone()) - before) / (WATCH_MS / 1000),
  }
}
