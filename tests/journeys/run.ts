/*
 * Builds the app once, then runs the journeys named on the command line, or all in this folder, a
 * few at a time. Each journey gets an app and a browser of its own, so what one leaves behind
 * doesn't reach another. The names are checked before the build, and the exit code tells whether
 * any journey failed.
 */
import { mkdirSync, readdirSync } from "node:fs"
import { availableParallelism } from "node:os"
import { setTimeout as sleep } from "node:timers/promises"
import type { Browser } from "playwright-core"
import { launchBrowser } from "../browser"
import { buildApp, startApp } from "../builtApp"

type Journey = (browser: Browser, baseUrl: string) => Promise<void>

const OUT_DIR = "dist-local"
/** Each runs a browser, a service and a server: on eight cores more of them finish no sooner. */
const AT_ONCE = Math.min(Math.max(2, availableParallelism()), 5)
const LIMIT_MS = 600_000
const folder = import.meta.dirname
const wanted = process.argv.slice(2)
const all = readdirSync(folder)
  .filter((file) => file.endsWith(".ts") && file !== "run.ts")
  .map((file) => file.slice(0, -3))
const names = wanted.length === 0 ? all : wanted
const unknown = names.filter((name) => !all.includes(name))
if (unknown.length > 0) {
  console.log(`There is no journey ${unknown.join(", ")}. These are there: ${all.join(", ")}`)
  process.exit(1)
}

async function runJourney(name: string): Promise<boolean> {
  const started = Date.now()
  const app = await startApp(OUT_DIR)
  const browser = await launchBrowser()
  try {
    // Loaded inside the try, so a journey that can't even be imported counts as failed and the
    // others go on.
    const { run } = (await import(`./${name}.ts`)) as { run: Journey }
    // The race only stops the waiting. A journey over its limit keeps running until its browser is
    // closed below.
    await Promise.race([
      run(browser, app.baseUrl),
      sleep(LIMIT_MS).then(() => Promise.reject(new Error(`took more than ${LIMIT_MS / 1000} s`))),
    ])
    console.log(`✓ ${name} (${((Date.now() - started) / 1000).toFixed(1)} s)`)
    return true
  } catch (error) {
    console.log(`✗ ${name}: ${error instanceof Error ? (error.stack ?? error.message) : error}`)
    mkdirSync("tests/.output", { recursive: true })
    let shot = 0
    for (const context of browser.contexts()) {
      for (const page of context.pages()) {
        shot += 1
        const path = `tests/.output/${name}-${shot}.png`
        await page.screenshot({ path }).then(
          () => console.log(`  ${page.url()} → ${path}`),
          () => undefined,
        )
      }
    }
    return false
  } finally {
    await browser.close()
    app.stop()
  }
}

// Has to be set before the build starts, which finds it in the environment.
process.env.VITE_ASSISTANT = "on"
await buildApp("development", OUT_DIR)

/**
 * One queue for all workers. shift() runs without a pause in between, so no name is taken twice:
 * of seven names five workers take the first five, and whoever finishes first takes the sixth.
 */
const waiting = [...names]
let failed = 0
await Promise.all(
  Array.from({ length: AT_ONCE }, async () => {
    for (let name = waiting.shift(); name; name = waiting.shift()) {
      if (!(await runJourney(name))) failed += 1
    }
  }),
)
console.log(`${names.length - failed} journeys passed, ${failed} failed`)
// Also ends the timers of the limit, which would otherwise hold the process open for up to ten
// minutes.
process.exit(failed === 0 ? 0 : 1)
