import { mkdtempSync, rmSync } from "node:fs"
import { tmpdir } from "node:os"
import { join } from "node:path"
import { type BrowserContext, type CDPSession, chromium, type Page } from "playwright-core"
import { BROWSER_FLAGS, DESK, findChromium, PATIENCE_MS, signIn } from "../browser"

type Size = typeof DESK

/** A browser with a profile on the disk: private ones store far slower than a grower's own. */
export async function withOwnProfile<Result>(
  measure: (context: BrowserContext) => Promise<Result>,
  size: Size = DESK,
): Promise<Result> {
  const profile = mkdtempSync(join(tmpdir(), "caldrimo-bench-"))
  const context = await chromium.launchPersistentContext(profile, {
    executablePath: findChromium(),
    args: BROWSER_FLAGS,
    viewport: size,
    hasTouch: size !== DESK,
    locale: "en-GB",
  })
  context.setDefaultTimeout(PATIENCE_MS)
  try {
    return await measure(context)
  } finally {
    await context.close()
    // The browser's last processes may still be writing.
    rmSync(profile, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 })
  }
}

export async function openSignedIn(context: BrowserContext, baseUrl: string): Promise<Page> {
  const page = context.pages()[0] ?? (await context.newPage())
  await signIn(page, baseUrl)
  return page
}

/** Until the returned session is detached. */
export async function slowProcessor(page: Page, times: number): Promise<CDPSession> {
  const session = await page.context().newCDPSession(page)
  await session.send("Emulation.setCPUThrottlingRate", { rate: times })
  return session
}
