import { servePage } from "../bundlePage"
import { serviceAt } from "../service"
import { type Figure, ms } from "./figure"
import { framesDuring } from "./frames"
import { openSignedIn, withOwnProfile } from "./signedIn"

const DEVICES = 30

/** What the pictures behind the screens cost. */
export async function measureScenes(baseUrl: string): Promise<Figure[]> {
  return withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    await serviceAt(baseUrl).addDevices(DEVICES, 1000)
    await page.goto(`${baseUrl}/overview`)
    await page.locator("#tab-background-canvas").waitFor()
    await page.waitForTimeout(5000)
    const moving = await framesDuring(page, () => page.waitForTimeout(8000))
    await page.emulateMedia({ reducedMotion: "reduce" })
    await page.waitForTimeout(1000)
    const still = await framesDuring(page, () => page.waitForTimeout(8000))

    const address = `${baseUrl}/scenes/`
    await servePage(context, address, "tests/pages/scenes.ts")
    await page.goto(address)
    await page.waitForFunction(() => "timeScenes" in window)
    const times = Object.entries(await page.evaluate(() => window.timeScenes()))
    const [slowest, time] = times.reduce((a, b) => (a[1] > b[1] ? a : b))
    return [
      {
        name: `Longest frame, overview of ${DEVICES} devices before its picture`,
        value: ms(moving),
        aim: `under 50 ms (without the picture: ${ms(still)})`,
      },
      {
        name: `Drawing the slowest picture, ${slowest}`,
        value: ms(time),
        aim: "under 2 ms on average",
      },
    ]
  })
}
