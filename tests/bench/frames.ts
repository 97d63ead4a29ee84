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
  await work()
  await page.evaluate(() => {
    window.isTouched = false
  })
  return longest
}

declare global {
  interface Window {
    isTouched: boolean
  }
}
