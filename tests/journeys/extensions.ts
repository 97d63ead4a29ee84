import assert from "node:assert/strict"
import type { Browser, Page } from "playwright-core"
import { openPage, signIn } from "../browser"

/** Somebody finds an extension and uses it for a while, and then goes shopping. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const page = await openPage(browser, { url: baseUrl })
  await signIn(page, baseUrl)
  await tryExtension(page, baseUrl)
  await buyGear(page, baseUrl)
}

async function tryExtension(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/extensions`)
  const search = page.getByTestId("extension-search")
  await search.fill("lighthouse")
  await page.getByText('No results for "lighthouse"').waitFor()
  await search.fill("harvest")
  await page.getByTestId("ext-card-ombricrop").click()

  await page.getByTestId("activate-btn").click()
  await page.getByTestId("deactivate-btn").waitFor()
  await page.getByTestId("desktop-nav-devices").click()
  await page.getByTestId("my-app-ombricrop").click()
  await page.getByTestId("deactivate-btn").click()
  await page.getByTestId("deactivate-confirm-btn").click()
  await page.getByTestId("activate-btn").waitFor()
  await page.getByTestId("my-app-ombricrop").waitFor({ state: "detached" })
}

async function buyGear(page: Page, baseUrl: string) {
  const tiles = "**/map-tiles/**"
  await page.route(tiles, (route) => route.abort())
  await page.goto(`${baseUrl}/shops`)
  await page.getByTestId("map-missing").waitFor()
  await page.getByTestId("shop-card-lumenhof").waitFor()
  await page.unroute(tiles)
  await page.reload()

  await page.getByTestId("seg-btn-gear").click()
  const markers = page.getByTestId("shops-map").locator(".shop-marker")
  await markers.nth(1).waitFor()
  const before = await markers.count()

  await page.getByTestId("seg-btn-wishlist").click()
  await page.getByTestId("wish-buy-wish-co2").click()
  await page.getByTestId("seg-btn-compra").click()
  await page.getByTestId("action-purchased-wish-co2").click()
  await page.getByTestId("action-purchased-buy-probe").click()

  await page.getByTestId("seg-btn-gear").click()
  await page.getByTestId("equip-wish-co2").waitFor()
  await page.getByTestId("equip-shop-buy-probe").waitFor()
  // Only the probe's purchase names a shop.
  await markers.nth(before).waitFor()
  assert.equal(await markers.count(), before + 1)
}
