import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { servePage } from "../bundlePage"
import { installHost } from "../hosts/installHost"

/** A replaced photo of an area shows at once and after a reload, in the browser and on the phone. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  for (const host of ["browser", "phone"] as const) {
    const context = await browser.newContext()
    if (host === "phone") await installHost(context, host)
    const address = `${baseUrl}/area-photos/`
    await servePage(context, address, "tests/pages/areaPhotos.ts")
    const page = await context.newPage()
    const open = async () => {
      await page.goto(address)
      await page.waitForFunction(() => "setPhoto" in window)
    }
    await open()

    const addresses = new Set<string>()
    for (const [color, expected] of [
      ["transparent", [1600, 1, 1, 1]],
      ["#f00", [1600, 1, 0, 0]],
      ["#0f0", [1600, 0, 1, 0]],
    ] as const) {
      addresses.add(await page.evaluate((color) => window.setPhoto(color), color))
      assert.deepEqual(await page.evaluate(() => window.shownColor()), expected, host)
    }
    assert.equal(addresses.size, 3, `${host}: a replaced photo needs a new address`)
    await open()
    await assert.rejects(setPhotoWithoutNote(page), /no room for its row/)
    if (host === "phone") await assert.rejects(setPhotoOnFullPhone(page), /disk full/)
    assert.deepEqual(await page.evaluate(() => window.shownColor()), [1600, 0, 1, 0], host)
    await context.close()
  }
}

/** A database may be full before the files are. */
const setPhotoWithoutNote = (page: Page) =>
  page.evaluate(() => {
    const { setItem } = Storage.prototype
    Storage.prototype.setItem = () => {
      throw new Error("no room for its row")
    }
    return window.setPhoto("#00f").finally(() => {
      Storage.prototype.setItem = setItem
    })
  })

/** The phone writes the beginning of a file, and then says that there is no room. */
const setPhotoOnFullPhone = (page: Page) =>
  page.evaluate(() => {
    const send = window.fetch
    window.fetch = async (address, options) => {
      const call = String(options?.body)
      if (!call.includes('"writeFile"')) return send(address, options)
      await send(address, { ...options, body: call.replace(/("data":".{400})[^"]*/, "$1") })
      return new Response("disk full", { status: 500 })
    }
    return window.setPhoto("#00f")
  })
