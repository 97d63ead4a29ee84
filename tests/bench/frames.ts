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

/** From each tap of the work until the browser has drawn what follows from it. */
export async function answersDuring(page: Page, taps: () => Promise<void>): Promise<number[]> {
  await page.evaluate(() => {
    window.answers = []
    new PerformanceObserver((list) => {
      for (const { name, duration } of list.getEntries()) {
        if (name === "click") window.answers.push(duration)
      }
    }).observe({ type: "event", durationThreshold: 16 } as PerformanceObserverInit)
  })
  await taps()
  return page.evaluate(() => window.answers)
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
