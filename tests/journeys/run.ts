import { type ChildProcess, spawn } from "node:child_process"
import { mkdirSync, readdirSync } from "node:fs"
import { createServer } from "node:net"
import { setTimeout as sleep } from "node:timers/promises"
import type { Browser } from "playwright-core"
import { launchBrowser } from "../browser"

type Journey = (browser: Browser, baseUrl: string) => Promise<void>

const AT_ONCE = 3
const LIMIT_MS = 240_000
const folder = import.meta.dirname
const wanted = process.argv.slice(2)
const names = readdirSync(folder)
  .filter((file) => file.endsWith(".ts") && file !== "run.ts")
  .map((file) => file.slice(0, -3))
  .filter((name) => wanted.length === 0 || wanted.includes(name))

function freePort(): Promise<number> {
  return new Promise((resolve, reject) => {
    const server = createServer()
    server.on("error", reject)
    server.listen(0, "127.0.0.1", () => {
      const address = server.address()
      server.close(() => resolve(typeof address === "object" && address ? address.port : 0))
    })
  })
}

async function untilAnswers(url: string): Promise<void> {
  for (let tries = 0; tries < 150; tries++) {
    const answered = await fetch(url).then(
      () => true,
      () => false,
    )
    if (answered) return
    await sleep(100)
  }
  throw new Error(`${url} doesn't answer`)
}

function start(command: string, args: string[], env: Record<string, string>): ChildProcess {
  return spawn(command, args, {
    env: { ...process.env, ...env },
    stdio: ["ignore", "ignore", "inherit"],
    detached: true,
  })
}

function stop(child: ChildProcess): void {
  try {
    if (child.pid) process.kill(-child.pid)
  } catch {
    // It has ended by itself.
  }
}

async function runJourney(name: string): Promise<boolean> {
  const started = Date.now()
  const [servicePort, appPort] = [await freePort(), await freePort()]
  const serviceUrl = `http://127.0.0.1:${servicePort}`
  const baseUrl = `http://localhost:${appPort}`
  // A service of its own for each journey: none sees the changes of another.
  const children = [
    start("tsx", ["local-service/serve.ts"], { LOCAL_SERVICE_PORT: String(servicePort) }),
    start(
      "vite",
      // Several journeys run at once, each with a preview of its own.
      [
        "preview",
        "--bypass-lock",
        ...["--outDir", "dist-local", "--port", String(appPort), "--strictPort"],
      ],
      { LOCAL_SERVICE_URL: serviceUrl },
    ),
  ]
  const browser = await launchBrowser()
  try {
    await Promise.all([untilAnswers(serviceUrl), untilAnswers(baseUrl)])
    const { run } = (await import(`./${name}.ts`)) as { run: Journey }
    await Promise.race([
      run(browser, baseUrl),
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
    children.forEach(stop)
  }
}

const build = spawn("vite", ["build", "--mode", "development", "--outDir", "dist-local"], {
  stdio: ["ignore", "ignore", "inherit"],
})
const built = await new Promise<number | null>((resolve) => build.on("close", resolve))
if (built !== 0) process.exit(1)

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
process.exit(failed === 0 ? 0 : 1)
