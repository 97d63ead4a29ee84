import { type ChildProcess, spawn } from "node:child_process"
import { findChromium } from "./browser"

interface Step {
  name: string
  command: string[]
}

const together: Step[] = [
  { name: "types", command: ["tsc", "--noEmit"] },
  { name: "lint", command: ["biome", "check", "--error-on-warnings", "."] },
  { name: "import rules", command: ["npm", "run", "-s", "doors"] },
  { name: "unit tests", command: ["vitest", "run"] },
  { name: "production build", command: ["vite", "build"] },
]
/** Far above what any step takes: a test that loops without end never comes back by itself. */
const LIMIT_MS = 25 * 60_000
const journeys: Step = { name: "browser journeys", command: ["tsx", "tests/journeys/run.ts"] }

const running = new Set<ChildProcess>()

function signal({ pid }: ChildProcess, name: NodeJS.Signals) {
  try {
    if (pid) process.kill(-pid, name)
  } catch {
    // It has ended by itself.
  }
}

for (const name of ["SIGINT", "SIGTERM"] as const) {
  process.once(name, () => {
    for (const child of running) signal(child, name)
    process.exit(1)
  })
}

function run(step: Step): Promise<boolean> {
  const started = Date.now()
  const [program = "", ...args] = step.command
  return new Promise((resolve) => {
    // A group of its own, to end it with all that it has started.
    const child = spawn(program, args, { stdio: ["ignore", "pipe", "pipe"], detached: true })
    running.add(child)
    let output = ""
    const limit = setTimeout(() => {
      output += `\nStopped after ${LIMIT_MS / 60_000} minutes`
      signal(child, "SIGTERM")
      setTimeout(() => signal(child, "SIGKILL"), 5000)
    }, LIMIT_MS)
    child.stdout.on("data", (chunk) => {
      output += chunk
    })
    child.stderr.on("data", (chunk) => {
      output += chunk
    })
    child.on("error", (error) => {
      output += error.message
      resolve(false)
    })
    child.on("exit", () => {
      clearTimeout(limit)
      running.delete(child)
    })
    child.on("close", (code) => {
      const passed = code === 0
      const seconds = ((Date.now() - started) / 1000).toFixed(1)
      console.log(`${passed ? "✓" : "✗"} ${step.name} (${seconds} s)`)
      if (!passed || step.name.endsWith("tests") || step === journeys) console.log(output.trimEnd())
      resolve(passed)
    })
  })
}

try {
  findChromium()
} catch (error) {
  console.error((error as Error).message)
  process.exit(1)
}

const results = await Promise.all(together.map(run))
// The journeys measure waits: they run alone so that a busy machine doesn't fail them.
results.push(await run(journeys))

const failed = results.filter((passed) => !passed).length
console.log(`${results.length - failed} passed, ${failed} failed`)
process.exit(failed === 0 ? 0 : 1)
