import type { Browser, Page } from "playwright-core"
import { PHONE, signIn } from "../browser"
import { installHost } from "../hosts/installHost"
import { serviceAt } from "../service"

/** Modules come onto the phone, are updated and go again; what they store stays. */
export async function run(browser: Browser, baseUrl: string): Promise<void> {
  const context = await browser.newContext({ viewport: PHONE, hasTouch: true })
  await installHost(context, "phone")
  const page = await context.newPage()
  await signIn(page, baseUrl)
  await keepModule(page, baseUrl)
  await keepDiary(page, baseUrl)
  await meetBrokenModule(page, baseUrl)
  await context.close()
}

const pressBack = (page: Page) =>
  page.evaluate(() => window.fakePhone.emit("App", "backButton", { canGoBack: true }))

async function keepModule(page: Page, baseUrl: string) {
  await page.goto(`${baseUrl}/ombrix`)
  const download = "**/module-packages/light-hours"
  const isShown = page.getByRole("progressbar").waitFor()
  await page.route(download, async (route) => {
    await isShown
    await route.continue()
  })
  await page.getByTestId("ombrix-install-light-hours").click()
  await isShown
  await page.getByTestId("ombrix-open-light-hours").waitFor()
  await page.unroute(download)

  await page.reload()
  await page.getByTestId("ombrix-open-light-hours").click()
  await page.getByText("Version 1.0.0").waitFor()
  await page.getByRole("button", { name: "What does it mean?" }).click()
  // The first press belongs to the module, the second closes it.
  await pressBack(page)
  await page.getByText("Version 1.0.0").waitFor()
  await pressBack(page)
  await page.getByTestId("ombrix-module-host").waitFor({ state: "detached" })

  await serviceAt(baseUrl).call("POST", "/modules/light-hours/release")
  await page.evaluate(() => window.__setNavTab?.("settings"))
  await page.waitForURL("**/settings")
  await page.evaluate(() => window.__setNavTab?.("ombrix"))
  await page.route(download, (route) => route.abort())
  await page.getByTestId("ombrix-update-light-hours").click()
  await page.getByTestId("ombrix-error-light-hours").waitFor()
  await page.getByTestId("ombrix-open-light-hours").click()
  await page.getByText("Version 1.0.0").waitFor()
  await page.getByTestId("ombrix-module-close").click()
  await page.unroute(download)
  await page.getByTestId("ombrix-retry-light-hours").click()
  await page.getByTestId("ombrix-badge-light-hours").waitFor()
  await page.getByTestId("ombrix-open-light-hours").click()
  await page.getByText("Version 1.1.0").waitFor()
  await page.getByTestId("ombrix-module-close").click()

  await page.getByRole("button", { name: "Daily light" }).click()
  await page.getByTestId("ombrix-sheet-uninstall").click()
  await page.getByTestId("ombrix-sheet-uninstall-confirm").click()
  await page.getByTestId("ombrix-sheet-install").waitFor()
  await page.keyboard.press("Escape")
}

async function keepDiary(page: Page, baseUrl: string) {
  await page.getByTestId("ombrix-install-ombricrop").click()
  await page.getByTestId("ombrix-open-ombricrop").click()
  await page.getByLabel("Name of the crop").fill("Thai basil")
  await page.getByRole("button", { name: "Sow" }).click()
  await page.getByText("Thai basil").waitFor()
  await page.getByTestId("ombrix-module-close").click()

  // The phone has the diary, but can't ask for the catalogue.
  await page.route("**/module-packages", (route) => route.abort())
  await page.goto(`${baseUrl}/ombrix`)
  await page.getByTestId("ombrix-open-ombricrop").click()
  await page.getByText("Thai basil").waitFor()
  await page.getByTestId("ombrix-module-close").click()
  await page.unroute("**/module-packages")
}

async function meetBrokenModule(page: Page, baseUrl: string) {
  const scripts = "**/ombrix-modules/**"
  await page.goto(`${baseUrl}/ombrix`)
  await page.route(scripts, (route) => route.abort())
  await page.getByTestId("ombrix-open-ombricrop").click()
  await page.getByTestId("ombrix-module-error").waitFor()
  await page.getByTestId("ombrix-module-close").click()

  await page.unroute(scripts)
  await page.route(scripts, (route) =>
    route.fulfill({
      contentType: "text/javascript",
      body: `window.OmbrixModule_ombricrop = {
        initialize() {},
        default() { throw new Error("broken") },
      }`,
    }),
  )
  await page.getByTestId("ombrix-open-ombricrop").click()
  await page.getByTestId("ombrix-module-container").getByRole("alert").waitFor()
  await page.getByTestId("ombrix-module-container").evaluate((container) => {
    const dialog = container.appendChild(document.createElement("div"))
    dialog.style.cssText = "position: fixed; inset: 0; z-index: 9999; background: red"
  })
  await page.getByTestId("ombrix-module-close").click()
  await page.getByTestId("ombrix-grid").waitFor()
}
