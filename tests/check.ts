import { spawn } from "node:child_process"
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
const journeys: Step = { name: "browser journeys", command: ["tsx", "tests/journeys/run.ts"] }

function run(step: Step): Promise<boolean> {
  const started = Date.now()
  const [program = "", ...args] = step.command
  return new Promise((resolve) => {
    const child = spawn(program, args, { stdio: ["ignore", "pipe", "pipe"] })
    let output = ""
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
