import type { Page } from "playwright-core"

/** The longest time between two frames while the work lasts. */
export async function framesDuring(page: Page, work: () => Promise<void>): Promise<number> {
  const longest = page.evaluate(async () => {
    window.isTouched = true
    let most = 0
    let previous = await new Promise(requestAnimationFrame)
    while (window.isTouched) {
      const now = await new Promise(requestAnimationFrame)
      most = Math.max(most, now - previous)
      previous = now
    }
    return most
  })
  // When the work fails, the page is closed: its own error is the one to tell.
  longest.catch(() => undefined)
  await work()
  await page.evaluate(() => {
    window.isTouched = false
  })
  return longest
}

/**
 * From each tap's arrival at the page until the browser has drawn what follows from it. The browser
 * holds a tool's taps back for a frame or two before the page gets them, and a finger's never.
 */
export async function answersDuring(page: Page, taps: () => Promise<void>): Promise<number[]> {
  const browser = page.context().browser()
  if (!browser) throw new Error("The page has lost its browser")
  await page.evaluate(() => {
    window.answers = []
    new PerformanceObserver((list) => {
      for (const { name, duration } of list.getEntries()) {
        if (name === "click") window.answers.push(duration)
      }
    }).observe({ type: "event", durationThreshold: 16 } as PerformanceObserverInit)
  })
  await browser.startTracing(page, { categories: ["input", "latencyInfo"] })
  await taps()
  const trace: Trace = JSON.parse((await browser.stopTracing()).toString())
  const sent = timesOf(trace, "InputLatency::TouchEnd")
  const arrived = timesOf(trace, "InputHandlerProxy::HandleTouchEnd")
  const answers = await page.evaluate(() => window.answers)
  return answers.map((answer, tap) => answer - ((arrived[tap] ?? NaN) - (sent[tap] ?? NaN)))
}

interface Trace {
  traceEvents: { name: string; ph: string; ts: number }[]
}

/** When each of these began, in ms. */
function timesOf({ traceEvents }: Trace, name: string): number[] {
  const begun = traceEvents.filter((event) => event.name === name && event.ph !== "e")
  return begun.map(({ ts }) => ts / 1000).sort((a, b) => a - b)
}

declare global {
  interface Window {
    isTouched: boolean
    answers: number[]
  }
}

/** The time between one drawing and the next, in ms; runs in the page. */
export async function watchFrames(forMs: number): Promise<number[]> {
  const frames: number[] = []
  let previous = await new Promise(requestAnimationFrame)
  const end = previous + forMs
  while (previous < end) {
    const now = await new Promise(requestAnimationFrame)
    frames.push(now - previous)
    previous = now
  }
  return frames
}
