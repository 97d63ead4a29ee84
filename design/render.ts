// Draws the PNG pictures of the brand from their sources: npx tsx design/render.ts
import { readFileSync } from "node:fs"
import { launchBrowser } from "../tests/browser"

/**
 * Resolves against this module, whereas the screenshots below go to public/ under the working
 * directory, so the script has to start from the project's root.
 */
const read = (file: string, encoding: BufferEncoding) =>
  readFileSync(new URL(file, import.meta.url), encoding)

/**
 * Goes into the page as a data URL, so the text needs no font file at render time.
 */
const font = read(
  "../node_modules/@fontsource-variable/onest/files/onest-latin-wght-normal.woff2",
  "base64",
)
const icon = read("../public/caldrimo_icon.svg", "utf8")

/**
 * In the mask white keeps and black cuts, so the vein is a transparent slit in the leaf and shows
 * whatever lies behind the picture.
 */
const logo = (colors: { ring: string; leaf: string; name: string }) => `
  <style>
    @font-face { font-family: Onest; font-weight: 100 900; src: url(data:font/woff2;base64,${font}) }
    text { font: 600 250px Onest; letter-spacing: -0.045em; fill: ${colors.name} }
  </style>
  <svg viewBox="0 0 1330 320" width="1330" height="320">
    <g transform="translate(-98 -92)">
      <path d="M388.7 274.6A134 134 0 1 1 237.4 123.3" fill="none" stroke="${colors.ring}" stroke-width="42" stroke-linecap="round"/>
      <mask id="vein"><rect width="512" height="512" fill="#fff"/><path d="M196 316L318 194" stroke="#000" stroke-width="20" stroke-linecap="round"/></mask>
      <path mask="url(#vein)" d="M222 290C208 196 268 112 404 108C400 244 316 304 222 290Z" fill="${colors.leaf}"/>
    </g>
    <text x="350" y="242">caldrimo</text>
  </svg>`

const velkor = `
  <style>
    @font-face { font-family: Onest; font-weight: 100 900; src: url(data:font/woff2;base64,${font}) }
    text { font: 650 132px Onest; letter-spacing: -0.02em; fill: #14201a }
  </style>
  <svg viewBox="0 0 620 160" width="620" height="160">
    <path d="M12 24H48L80 100V140H62Z" fill="#2e8a5c"/>
    <path d="M148 24H112L80 100V140H98Z" fill="#59c996"/>
    <text x="172" y="130">velkor</text>
  </svg>`

/**
 * Width and height set the viewport and with it the size of the PNG; for the logos they must equal
 * the svg's own size, or the picture is cropped or padded.
 */
const pictures = [
  { file: "caldrimo_icon.png", width: 512, height: 512, html: icon },
  {
    file: "caldrimo_logo.png",
    width: 1330,
    height: 320,
    html: logo({ ring: "#1f8f60", leaf: "#17603f", name: "#14201a" }),
  },
  { file: "operators/velkor/velkor-logo/velkor-logo.png", width: 620, height: 160, html: velkor },
  {
    file: "caldrimo_logo_dark.png",
    width: 1330,
    height: 320,
    html: logo({ ring: "#6fd9a4", leaf: "#e9f7d8", name: "#eaf1ec" }),
  },
]

async function render() {
  const browser = await launchBrowser()
  for (const { file, width, height, html } of pictures) {
    const page = await browser.newPage({ viewport: { width, height } })
    await page.setContent(`<body style="margin:0">${html}</body>`)
    // Without this wait the screenshot could show a fallback font. The empty then() keeps the page
    // from handing back the FontFaceSet, which is of no use here.
    await page.evaluate(() => document.fonts.ready.then(() => {}))
    await page.screenshot({ path: `public/${file}`, omitBackground: true })
    await page.close()
  }
  await browser.close()
}

void render()
