/*
 * Runs Chromium as a process of its own on a temporary profile, so that it can be ended in an
 * orderly way or killed outright and started again on the same data. `start` finds the port in a
 * file that the browser writes and connects to it. `quit` and `kill` share `end`, which waits
 * until the process is gone.
 */
import { type ChildProcess, spawn } from "node:child_process"
import { mkdtemp, readFile, rm } from "node:fs/promises"
import { tmpdir } from "node:os"
import { join } from "node:path"
import { setTimeout as sleep } from "node:timers/promises"
import { type Browser, type BrowserContext, chromium } from "playwright-core"
import { BROWSER_FLAGS, findChromium, PATIENCE_MS } from "./browser"

export interface KillableBrowser {
  /** Starts it again on the same profile. */
  start(): Promise<BrowserContext>
  /** Writes out what it held back. */
  quit(): Promise<void>
  /** As when the battery is pulled out: nothing that it still held back is written. */
  kill(): Promise<void>
  remove(): Promise<void>
}

export async function killableBrowser(): Promise<KillableBrowser> {
  const profile = await mkdtemp(join(tmpdir(), "caldrimo-killed-"))
  // Both belong to the latest start, which overwrites them. End one browser before starting the
  // next, or `end` can't reach it any more.
  let running: ChildProcess | undefined
  let browser: Browser | undefined

  async function start() {
    const portFile = join(profile, "DevToolsActivePort")
    // A killed browser leaves its file behind, and the old port in it would be taken for the new
    // one.
    await rm(portFile, { force: true })
    running = spawn(
      findChromium(),
      [
        ...BROWSER_FLAGS,
        "--headless=new",
        "--no-sandbox",
        "--remote-debugging-port=0",
        `--user-data-dir=${profile}`,
        "about:blank",
      ],
      { stdio: "ignore", detached: true },
    )
    // Up to 600 tries, 100 ms apart, so about a minute. A file that is missing or still empty
    // gives "" as the port, and the loop goes on.
    for (let tries = 0; tries < 600; tries++) {
      const [port] = (await readFile(portFile, "utf8").catch(() => "")).split("\n")
      if (port) {
        browser = await chromium.connectOverCDP(`http://127.0.0.1:${port}`)
        // The first context is the profile's own, with the data kept from the last start.
        const context = browser.contexts()[0]!
        context.setDefaultTimeout(PATIENCE_MS)
        return context
      }
      await sleep(100)
    }
    throw new Error("Chromium doesn't start")
  }

  async function end(how: (pid: number) => unknown) {
    if (!running?.pid || running.exitCode !== null || running.signalCode !== null) return
    // Listened for before the browser is ended, since an exit that came first would leave this
    // waiting for good.
    const ended = new Promise((resolve) => running?.once("exit", resolve))
    await how(running.pid)
    await ended
  }
  // The minus addresses the whole process group, which `detached` created, so Chromium's child
  // processes die with it.
  const kill = () => end((pid) => process.kill(-pid, "SIGKILL"))

  return {
    start,
    kill,
    quit: () =>
      end(async () => {
        const session = await browser?.newBrowserCDPSession()
        // The connection may drop before the answer arrives, which is no failure here.
        await session?.send("Browser.close").catch(() => undefined)
      }),
    async remove() {
      // A browser still running would go on writing into the folder while it is deleted. With none
      // running, this does nothing.
      await kill()
      await rm(profile, { recursive: true, force: true, maxRetries: 5, retryDelay: 200 })
    },
  }
}
