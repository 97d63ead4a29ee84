import { execFileSync } from "node:child_process"
import {
  existsSync,
  mkdirSync,
  readdirSync,
  readFileSync,
  renameSync,
  writeFileSync,
} from "node:fs"
import { delimiter, join, resolve } from "node:path"
import { brotliDecompressSync } from "node:zlib"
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
  if (process.platform === "linux" && process.arch === "x64") return carriedChromium()
  throw new Error("No Chromium found: set CHROMIUM_PATH, for example to the Chrome you have.")
}

/** The one inside a development dependency, with the libraries and fonts that a bare system lacks. */
function carriedChromium(): string {
  const source = resolve("node_modules/@sparticuz/chromium/bin")
  const home = resolve(source, "../unpacked")
  if (!existsSync(home)) {
    // Under another name until it is whole: somebody may interrupt it.
    const part = `${home}-part`
    mkdirSync(part, { recursive: true })
    for (const file of readdirSync(source)) {
      const content = brotliDecompressSync(readFileSync(join(source, file)))
      if (file.endsWith(".tar.br")) execFileSync("tar", ["-xC", part], { input: content })
      else writeFileSync(join(part, "chromium"), content, { mode: 0o755 })
    }
    renameSync(part, home)
  }
  process.env.LD_LIBRARY_PATH = join(home, "lib")
  process.env.XDG_DATA_HOME = home
  return join(home, "chromium")
}

export const BROWSER_FLAGS = [
  "--disable-gpu",
  "--disable-quic",
  "--no-first-run",
  "--disable-background-networking",
  "--disable-component-update",
  "--disable-sync",
]

/** How long a step may take: a busy machine is no fault. */
export const PATIENCE_MS = 45_000

export async function launchBrowser(...flags: string[]): Promise<Browser> {
  const browser = await chromium.launch({
    executablePath: findChromium(),
    args: [...BROWSER_FLAGS, ...flags],
    timeout: PATIENCE_MS,
  })
  browser.on("context", (context) => context.setDefaultTimeout(PATIENCE_MS))
  return browser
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

const FIRST_RUN_DONE = {
  state: { eulaAcceptedVersion: "1.3", onboardingDone: true },
  version: 0,
}

/** Every page of this tab belongs to somebody who has been through the app's first start. */
export async function acceptFirstRun(page: Page): Promise<void> {
  await page.addInitScript((record) => {
    localStorage.setItem("caldrimo-firstrun-storage", record)
  }, JSON.stringify(FIRST_RUN_DONE))
}

export async function signIn(page: Page, baseUrl: string, user = DEMO): Promise<void> {
  await acceptFirstRun(page)
  await page.goto(`${baseUrl}/welcome`)
  await page.locator("input[type=email]").fill(user.email)
  await page.locator("input[type=password]").fill(user.password)
  await page.locator("button[type=submit]").click()
  await page.waitForURL((url) => !url.pathname.startsWith("/welcome"))
}

export async function signOut(page: Page, baseUrl: string, label = "Log Out"): Promise<void> {
  await page.goto(`${baseUrl}/settings?section=account`)
  await page.getByRole("button", { name: label }).click()
  await page.getByRole("alertdialog").getByRole("button", { name: label }).click()
  await page.waitForURL(/welcome/)
}
