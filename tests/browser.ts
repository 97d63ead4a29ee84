import { existsSync } from "node:fs"
import { delimiter, join } from "node:path"
import { type Browser, chromium, type Page } from "playwright-core"

export const DEMO = { email: "grower@caldrimo.test", password: "grow-lights-on" }
export const PHONE = { width: 390, height: 844 }
export const DESK = { width: 1440, height: 900 }

export function findChromium(): string {
  const named = process.env.CHROMIUM_PATH
  if (named) return named
  for (const folder of (process.env.PATH ?? "").split(delimiter)) {
    for (const name of ["chromium", "chromium-browser", "google-chrome"]) {
      const path = join(folder, name)
      if (existsSync(path)) return path
    }
  }
  throw new Error(
    "No Chromium found: install it (Debian: apt-get install chromium) or set CHROMIUM_PATH.",
  )
}

export function launchBrowser(): Promise<Browser> {
  return chromium.launch({
    executablePath: findChromium(),
    args: [
      "--disable-gpu",
      "--disable-quic",
      "--no-first-run",
      "--disable-background-networking",
      "--disable-component-update",
      "--disable-sync",
    ],
  })
}

export interface OpenOptions {
  url: string
  size?: { width: number; height: number }
  dark?: boolean
}

export async function openPage(browser: Browser, options: OpenOptions): Promise<Page> {
  const context = await browser.newContext({
    viewport: options.size ?? DESK,
    colorScheme: options.dark ? "dark" : "light",
    hasTouch: options.size === PHONE,
    locale: "en-GB",
  })
  const page = await context.newPage()
  await page.goto(options.url)
  return page
}
