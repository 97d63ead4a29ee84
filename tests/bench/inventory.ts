/*
 * Measures the open device list in two ways: by its frames while the service reports, and by its
 * memory over ten simulated minutes. Each has its own profile, so the faked clock and socket of
 * the second can't affect the first. For memory, the page records real reports and then replays
 * them to its own sockets while the clock is pushed on.
 */
import type { Page } from "playwright-core"
import { serviceAt } from "../service"
import { type Figure, MB, ms } from "./figure"
import { watchFrames } from "./frames"
import { openSignedIn, withOwnProfile } from "./signedIn"

const DEVICES = 1000
const SETTLE_MS = 5000
const WATCH_MS = 20_000
const MINUTES = 10

/** 1,000 controllers, each reporting once a second, on the open device list. */
export async function measureInventory(baseUrl: string): Promise<Figure[]> {
  const service = serviceAt(baseUrl)
  await service.addDevices(DEVICES, 1000)
  const frames = await withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    await openInventory(page, baseUrl)
    const shown = await page.evaluate(watchFrames, WATCH_MS)
    const empty = await context.newPage()
    return { shown, empty: await empty.evaluate(watchFrames, WATCH_MS / 4) }
  })
  const memory = await withOwnProfile(async (context) => {
    const page = await openSignedIn(context, baseUrl)
    // The clock and the scripts below must be in place before the page loads, so that the app
    // starts with them and opens its first socket through the replacement.
    await page.clock.install()
    // The runner of these files wraps functions in calls to this one.
    await page.addInitScript("globalThis.__name = (wrapped) => wrapped")
    await page.addInitScript(recordReports)
    await openInventory(page, baseUrl)
    // From here on the page repeats the reports by itself, faster than the service could.
    await service.addDevices(0, 24 * 3_600_000)
    return followMemory(page)
  })
  // The values after the first and the last minute; steady use leaves them about equal.
  const [first = 0, last = 0] = [memory[0], memory.at(-1)]
  return [
    {
      name: `Longest frame, ${DEVICES} devices reporting each second`,
      value: ms(Math.max(...frames.shown)),
      aim: `under 50 ms (an empty page on this machine: ${ms(Math.max(...frames.empty))})`,
    },
    {
      name: `  memory after 1 and after ${MINUTES} such minutes`,
      value: `${MB(first)}, ${MB(last)}`,
      aim: "flat",
    },
  ]
}

async function openInventory(page: Page, baseUrl: string): Promise<void> {
  await page.goto(`${baseUrl}/devices`)
  await page.locator('[data-testid^="device-card-CAL-"][data-status=online]').first().waitFor()
  await page.waitForTimeout(SETTLE_MS)
}

type Report = { device_id?: string; type: string; timestamp?: string; reported_at?: string }

declare global {
  interface Window {
    repeatReports(): void
  }
}

/**
 * Runs in the page, so it may use nothing from this module.
 */
function recordReports(): void {
  // Holds the latest report of each type and device per socket. A newer one replaces the older, so
  // the record itself doesn't grow with time.
  const sockets = new Map<WebSocket, Map<string, Report>>()
  window.WebSocket = class extends WebSocket {
    constructor(address: string | URL, protocols?: string | string[]) {
      super(address, protocols)
      const reports = new Map<string, Report>()
      sockets.set(this, reports)
      // A closed socket is dropped, so it gets no replays and isn't kept in memory.
      this.addEventListener("close", () => sockets.delete(this))
      this.addEventListener("message", ({ isTrusted, data }) => {
        const report = JSON.parse(data) as Report
        // Replayed events come from script and aren't trusted. Recording them would add random
        // amounts on top of earlier ones.
        if (isTrusted && report.device_id) reports.set(report.type + report.device_id, report)
      })
    }
  }
  // `JSON.stringify` passes nested values through here as well. A reading of 21 becomes something
  // from 21 up to 22, so replays bring changed values.
  const changed = (_key: string, value: unknown) =>
    typeof value === "number" ? value + Math.random() : value
  window.repeatReports = () => {
    const time = new Date().toISOString()
    for (const [socket, reports] of sockets) {
      for (const report of reports.values()) {
        const data = JSON.stringify({ ...report, timestamp: time, reported_at: time }, changed)
        socket.dispatchEvent(new MessageEvent("message", { data }))
      }
    }
  }
}

/** The bytes in use after each minute. */
async function followMemory(page: Page): Promise<number[]> {
  const session = await page.context().newCDPSession(page)
  const minutes: number[] = []
  for (let second = 1; second <= MINUTES * 60; second++) {
    await page.evaluate(() => window.repeatReports())
    await page.clock.fastForward(1000)
    // Of 600 turns, every sixtieth is measured, which gives ten values.
    if (second % 60 > 0) continue
    // Collecting first leaves out garbage that merely hasn't been cleared yet.
    await session.send("HeapProfiler.collectGarbage")
    minutes.push((await session.send("Runtime.getHeapUsage")).usedSize)
  }
  return minutes
}
