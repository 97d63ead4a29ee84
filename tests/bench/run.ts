import { launchBrowser } from "../browser"
import { buildApp, startApp } from "../builtApp"
import { measureAreas } from "./areas"
import { type Figure, printTable } from "./figure"
import { measureHistory } from "./history"
import { measureInventory } from "./inventory"
import { measureLocalCommit } from "./localCommit"
import { describeMachine, timeSums } from "./machine"
import { measureOrganizer } from "./organizer"
import { measureOverview } from "./overview"
import { measureScenes } from "./scenes"
import { measureStartUp } from "./startUp"
import { measureTimeline } from "./timeline"

const SHIPPED = "tests/.output/bench-shipped"
const SIGNED_IN = "tests/.output/bench-signed-in"

async function measureShipped(baseUrl: string): Promise<Figure[]> {
  // A listener on the console, as the driver is, has V8 parse the start file again for its line
  // numbers: a quarter of a second that no grower waits. Noted at once, they cost next to nothing.
  const browser = await launchBrowser("--js-flags=--no-enable-lazy-source-positions")
  try {
    return [...(await measureStartUp(browser, baseUrl)), ...(await measureLocalCommit(baseUrl))]
  } finally {
    await browser.close()
  }
}

/** A part of the names of the wanted measurements; without any, all. */
const wanted = process.argv.slice(2)
const measurements = [
  { name: "start", outDir: SHIPPED, measure: measureShipped },
  { name: "inventory", outDir: SIGNED_IN, measure: measureInventory },
  { name: "overview", outDir: SIGNED_IN, measure: measureOverview },
  { name: "areas", outDir: SIGNED_IN, measure: measureAreas },
  { name: "history", outDir: SIGNED_IN, measure: measureHistory },
  { name: "scenes", outDir: SIGNED_IN, measure: measureScenes },
  { name: "organizer", outDir: SIGNED_IN, measure: measureOrganizer },
  { name: "timeline", outDir: SIGNED_IN, measure: measureTimeline },
].filter(({ name }) => wanted.length === 0 || wanted.includes(name))

// Only a development build can sign in at the local service.
if (measurements.some(({ outDir }) => outDir === SHIPPED)) await buildApp("production", SHIPPED)
if (measurements.some(({ outDir }) => outDir === SIGNED_IN)) {
  await buildApp("development", SIGNED_IN)
}

const sums = timeSums()
for (const { name, outDir, measure } of measurements) {
  const app = await startApp(outDir)
  try {
    printTable(await measure(app.baseUrl))
  } catch (error) {
    console.log(`${name}: not measured. ${error}`)
  } finally {
    app.stop()
  }
  sums.push(...timeSums())
}
console.log(describeMachine(sums))
process.exit(0)
