// Draws the icons of the controller's screens: npx tsx design/controllerIcons.ts
import { mkdirSync } from "node:fs"
import * as lucide from "lucide-react"
import { createElement } from "react"
import { renderToStaticMarkup } from "react-dom/server"
import { launchBrowser } from "../tests/browser"

// Each colour clears 3:1 on the light and on the dark card.
const GREEN = "#2e9e68"
const AMBER = "#c07a12"
const BLUE = "#2f86d6"
const ORANGE = "#d9622b"

/**
 * Set on the root svg and inherited by the shapes inside. The width counts in viewBox units: 1.9
 * is about 6.4 px in an 81 px icon of 24 units, but 3.8 px in a 76 px frame of 38.
 */
const STROKE = `fill="none" stroke="${GREEN}" stroke-width="1.9" stroke-linecap="round" stroke-linejoin="round"`

/**
 * Size and stroke width match those of the hand-drawn icons, so both kinds look like one set.
 */
const known = (Icon: lucide.LucideIcon, color = GREEN) =>
  renderToStaticMarkup(createElement(Icon, { size: 81, color, strokeWidth: 1.9 }))

const drawn = (content: string) =>
  `<svg width="81" height="81" viewBox="0 0 24 24" ${STROKE}>${content}</svg>`

/**
 * y is the baseline, not the middle. Without stroke="none" the letters would inherit the outline
 * of the svg around them.
 */
const text = (words: string, x: number, y: number, size: number) =>
  `<text x="${x}" y="${y}" font-size="${size}" font-weight="800" text-anchor="middle" fill="${GREEN}" stroke="none" font-family="sans-serif">${words}</text>`

/**
 * The outer svg tag is stripped so that the blades inherit the stroke of the icon around them.
 * Scaled to .72, the 24 units become about 17.3, which leaves the right edge free for the arrows.
 */
const smallFan = `<g transform="translate(0 3) scale(.72)">${renderToStaticMarkup(
  createElement(lucide.Fan),
).replace(/^<svg[^>]*>|<\/svg>$/g, "")}</g>`

const exitFrame = (n: number) =>
  `<svg width="76" height="76" viewBox="0 0 38 38" ${STROKE}><rect x="2" y="2" width="34" height="34" rx="10"/>${text(String(n), 19, 25.5, 18)}</svg>`

const ICONS: Record<string, string> = {
  "tab-co2": drawn(
    `<path d="M17.5 18.5H7.5a5 5 0 1 1 1.2-9.85A6 6 0 0 1 20 10.6a4 4 0 0 1-2.5 7.9Z"/>${text("CO₂", 12.6, 15.8, 5.6)}`,
  ),
  "tab-light": known(lucide.Lightbulb, AMBER),
  "tab-fan": known(lucide.Fan),
  "tab-exits": known(lucide.Plug),
  "assign-fan-in": drawn(`${smallFan}<path d="M23 11.5h-4.5M20.5 9 18 11.5l2.5 2.5"/>`),
  "assign-fan-out": drawn(`${smallFan}<path d="M18 11.5h4.5M20.5 9l2.5 2.5-2.5 2.5"/>`),
  "assign-manual": known(lucide.Pointer),
  "assign-sensor-1": known(lucide.Thermometer),
  "assign-timer": known(lucide.Clock),
  "assign-co2-valve": drawn(
    `<path d="M3 11v8l9-4 9 4v-8l-9 4Z"/><path d="M12 15V9"/>${text("CO₂", 12, 7, 6.6)}`,
  ),
  "mode-heat": known(lucide.Flame, ORANGE),
  "mode-cool": known(lucide.Snowflake, BLUE),
  "mode-humidity": known(lucide.Droplets, BLUE),
  "mode-dehumidity": known(lucide.DropletOff, AMBER),
}

async function draw() {
  const browser = await launchBrowser()
  const page = await browser.newPage()
  // Replaces the whole page each time. The locator expects exactly one svg, so an icon must not
  // nest another.
  const shoot = async (path: string, svg: string) => {
    await page.setContent(`<body style="margin:0">${svg}</body>`)
    await page.locator("svg").screenshot({ path, omitBackground: true })
  }
  mkdirSync("public/co2-fan-icons", { recursive: true })
  mkdirSync("public/co2-fan-frames", { recursive: true })
  for (const [name, svg] of Object.entries(ICONS)) {
    await shoot(`public/co2-fan-icons/${name}.png`, svg)
  }
  for (const n of [1, 2, 3, 4]) {
    // Exits 1 to 4 become 390_76x76.png to 393_76x76.png.
    await shoot(`public/co2-fan-frames/${389 + n}_76x76.png`, exitFrame(n))
  }
  await browser.close()
}

void draw()
