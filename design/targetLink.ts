// Draws the pictures of the setup scene: npx tsx design/targetLink.ts
// Objects fill their pictures; src/provisioning/targetLink holds where each part stands.
import { mkdirSync, writeFileSync } from "node:fs"
import { launchBrowser } from "../tests/browser"

/**
 * Relative to the working directory, so run the script from the project's root.
 */
const FOLDER = "public/target-link"
const GREEN = "#10b981"

type Look = "light" | "dark"

/**
 * The scale applies first, so x and y stay in the outer units and mark the part's top left corner.
 * A 200 × 250 controller at (38, 258) with scale 0.8 ends at (198, 458).
 */
const at = (x: number, y: number, scale: number, content: string) =>
  `<g transform="translate(${x} ${y}) scale(${scale})">${content}</g>`

/**
 * x and y are the centre. With half its stroke the rim reaches 31.5, so the controller's two fans,
 * 76 apart, keep 13 units between them.
 */
const fan = (x: number, y: number) => {
  // Points up from the hub; the rotation turns about the group's origin, which is the fan's
  // centre.
  const blade = (turn: number) =>
    `<path transform="rotate(${turn})" d="M0-3C-12-10-10-21 1-21S12-10 0-3Z" fill="#62b6f5"/>`
  return `<g transform="translate(${x} ${y})"><circle r="29" fill="#18251f" stroke="#7d97ab" stroke-width="5"/>${[0, 120, 240].map(blade).join("")}<circle r="4.5" fill="#eaf6ff"/></g>`
}

/** 200 × 250 */
const controller = (screen: "wave" | "linked") => `
  ${[44, 79, 114, 149].map((x) => `<path d="M${x} 205v38" stroke="#4f6156" stroke-width="10" stroke-linecap="round"/><rect x="${x - 10}" y="200" width="20" height="16" rx="4" fill="#2f3f36"/>`).join("")}
  <rect x="3" y="3" width="194" height="200" rx="26" fill="url(#shell)" stroke="#8199ac" stroke-width="6"/>
  <rect x="24" y="27" width="152" height="76" rx="12" fill="#0f1d2a"/>
  ${
    screen === "wave"
      ? '<path d="M38 80C54 80 52 50 72 50S100 74 116 66 136 42 162 60" fill="none" stroke="#62b6f5" stroke-width="7" stroke-linecap="round"/>'
      : `<path d="m78 66 16 16 30-34" fill="none" stroke="${GREEN}" stroke-width="10" stroke-linecap="round" stroke-linejoin="round"/>`
  }
  ${fan(62, 153)}${fan(138, 153)}`

/** 240 × 180; its body is the lower part, from y 104. */
const router = (linked: boolean) => `
  ${[34, 206].map((x) => `<path d="M${x} 112V14" stroke="#5d7285" stroke-width="12" stroke-linecap="round"/>`).join("")}
  ${[34, 56, 78].map((r, i) => `<path d="M${120 - r} ${92 - i * 4}A${r} ${r} 0 0 1 ${120 + r} ${92 - i * 4}" fill="none" stroke="${linked ? GREEN : "#8fa6b8"}" stroke-width="9" stroke-linecap="round" opacity="${linked ? 1 : 0.75 - i * 0.2}"/>`).join("")}
  <rect x="3" y="107" width="234" height="66" rx="20" fill="url(#shell)" stroke="#8199ac" stroke-width="6"/>
  ${[46, 72, 98].map((x) => `<circle cx="${x}" cy="140" r="7" fill="${linked ? GREEN : "#9db0bf"}"/>`).join("")}
  <path d="M150 140h54" stroke="#9db0bf" stroke-width="8" stroke-linecap="round"/>`

/** 300 × 180 */
const cloud = (linked: boolean) => `
  <path d="M78 174a58 58 0 0 1-8-115A86 86 0 0 1 232 66a55 55 0 0 1-6 108Z" fill="url(#sky)" stroke="${linked ? GREEN : "#7fa6c9"}" stroke-width="7"/>
  <g transform="translate(150 112)" fill="none" stroke-linecap="round" stroke-linejoin="round" stroke-width="12">
    ${linked ? `<path d="m-30 2 21 21 42-46" stroke="${GREEN}"/>` : '<path d="M-34 0h.1M0 0h.1M34 0h.1" stroke="#6f95b8" stroke-width="16"/>'}
  </g>`

/** 120 × 170 */
const plant = `
  <g fill="none" stroke="#2e8a5c" stroke-width="6" stroke-linecap="round"><path d="M60 118V34"/><path d="M60 96C44 92 36 82 32 68M60 80c16-4 24-14 28-28"/></g>
  <g fill="#3aa871"><path d="M60 44C42 34 42 14 60 2c18 12 18 32 0 42Z"/><path d="M34 72C14 72 4 58 6 40c20 0 32 14 28 32Z"/><path d="M86 56c-2-20 10-34 30-34 2 20-10 34-30 34Z"/><path d="M36 106c-16 6-30 0-36-14 16-8 32-2 36 14Z"/><path d="M84 104c2-16 16-26 34-20-2 18-18 26-34 20Z"/></g>
  <path d="M26 116h68l-8 48a8 8 0 0 1-8 6H42a8 8 0 0 1-8-6Z" fill="#c8794f"/><rect x="20" y="108" width="80" height="18" rx="6" fill="#d98f66"/>`

/** 21 modules a side, the same each time; nobody is meant to read it. */
function qr(size: number) {
  // The modules are laid out on a grid of whole numbers and scaled once at the end: 160 / 21 is
  // about 7.6 units each.
  const unit = size / 21
  // With evenodd the inner 5 × 5 square becomes a hole in the 7 × 7 one, and the 3 × 3 block sits
  // in its middle.
  const finder = (x: number, y: number) =>
    `<path fill-rule="evenodd" d="M${x} ${y}h7v7h-7Zm1 1v5h5v-5Z"/><rect x="${x + 2}" y="${y + 2}" width="3" height="3"/>`
  let modules = finder(0, 0) + finder(14, 0) + finder(0, 14)
  for (let y = 0; y < 21; y++) {
    for (let x = 0; x < 21; x++) {
      // Each finder covers 7 modules and needs a blank one beside it, hence 0 to 7 on the near
      // sides and 13 to 20 on the far ones. The bottom right corner has no finder and is filled
      // like the rest.
      const corner = (x < 8 && (y < 8 || y > 12)) || (x > 12 && y < 8)
      // A fixed formula in place of chance, so that repeated runs draw the same picture: (8, 0)
      // gives 56 % 5 = 1 and is dark, (9, 0) gives 63 % 5 = 3 and stays light.
      if (!corner && (x * 7 + y * 11 + x * y * 3) % 5 < 2) {
        // Slightly wider than one module, so that neighbours overlap and no hairline shows between
        // them.
        modules += `<rect x="${x}" y="${y}" width="1.02" height="1.02"/>`
      }
    }
  }
  return `<g transform="scale(${unit})" fill="#14201a" shape-rendering="crispEdges">${modules}</g>`
}

/** 230 × 316: the QR from (35, 62), 160 a side; the code from (30, 240), 170 × 44. */
const card = `
  <rect x="2" y="2" width="226" height="312" rx="20" fill="#fff" stroke="#c6d2ca" stroke-width="4"/>
  <path d="M92 22h14l9 20 9-20h14l-16 32h-14Z" fill="#2e8a5c"/>
  ${at(35, 62, 1, qr(160))}
  <rect x="30" y="240" width="170" height="44" rx="12" fill="#e8f3ec" stroke="#b9d4c4" stroke-width="3"/>
  <text x="115" y="271" text-anchor="middle" font-family="monospace" font-weight="700" font-size="25" letter-spacing="2" fill="#14201a">VK7·F0A1</text>`

/** 220 × 450; the screen from (14, 14), 192 × 422. */
const phone = `
  <rect x="3" y="3" width="214" height="444" rx="38" fill="#25332c" stroke="#52665b" stroke-width="6"/>
  <rect x="14" y="14" width="192" height="422" rx="28" fill="#eef5f0"/>
  <rect x="82" y="24" width="56" height="12" rx="6" fill="#25332c"/>
  <path d="M110 178C78 238 84 288 110 300c26-12 32-62 0-122Z" fill="#3aa871"/><path d="M110 212v104" stroke="#2e8a5c" stroke-width="7" stroke-linecap="round"/>`

/** 160 × 300 */
const server = `
  <rect x="3" y="3" width="154" height="294" rx="22" fill="url(#shell)" stroke="#8199ac" stroke-width="6"/>
  ${[28, 114, 200].map((y) => `<rect x="22" y="${y}" width="116" height="70" rx="12" fill="#0f1d2a"/><circle cx="44" cy="${y + 35}" r="8" fill="${GREEN}"/><path d="M68 ${y + 35}h50" stroke="#62b6f5" stroke-width="8" stroke-linecap="round"/>`).join("")}`

/** 120 × 140 */
const shield = `
  <path d="M60 4 114 24v42c0 34-22 58-54 70C28 124 6 100 6 66V24Z" fill="#dff5ea" stroke="${GREEN}" stroke-width="7" stroke-linejoin="round"/>
  <rect x="36" y="62" width="48" height="38" rx="8" fill="#17603f"/><path d="M46 62V50a14 14 0 0 1 28 0v12" fill="none" stroke="#17603f" stroke-width="8"/>`

/**
 * The parts refer to these gradients by id, so every svg that holds a part needs this block too.
 * The look changes just the gradients; colours written into the parts are the same in both.
 */
const defs = (look: Look) => `<defs>
  <linearGradient id="shell" x2="0" y2="1"><stop stop-color="${look === "light" ? "#f6fafd" : "#e3ecf3"}"/><stop offset="1" stop-color="${look === "light" ? "#d3dfe9" : "#b9c9d6"}"/></linearGradient>
  <linearGradient id="sky" x2="0" y2="1"><stop stop-color="${look === "light" ? "#ffffff" : "#223a4d"}"/><stop offset="1" stop-color="${look === "light" ? "#dcebf8" : "#162735"}"/></linearGradient>
  <linearGradient id="room" x2="0" y2="1">${
    look === "light"
      ? '<stop stop-color="#f4f6f2"/><stop offset=".55" stop-color="#e3eee5"/><stop offset="1" stop-color="#d2e3d6"/>'
      : '<stop stop-color="#0b100e"/><stop offset=".55" stop-color="#10201a"/><stop offset="1" stop-color="#0d1713"/>'
  }</linearGradient>
  <radialGradient id="glow"><stop stop-color="${look === "light" ? "#ffffff" : "#2b6a4c"}" stop-opacity="${look === "light" ? 0.95 : 0.55}"/><stop offset="1" stop-color="${look === "light" ? "#ffffff" : "#2b6a4c"}" stop-opacity="0"/></radialGradient>
</defs>`

/**
 * width is the horizontal radius: 92 at x 118 spans 26 to 210 and is 15.6 high each way. Put it
 * before its object in the string, or it lies on top.
 */
const shade = (x: number, y: number, width: number) =>
  `<ellipse cx="${x}" cy="${y}" rx="${width}" ry="${width * 0.17}" fill="#0a1a12" opacity=".16"/>`

/**
 * Stands along the foot of the 450 × 1000 scene; the lowest pot ends near y 990.
 */
const garden = `${at(18, 812, 0.95, plant)}${at(318, 828, 0.9, plant)}${at(176, 868, 0.72, plant)}`

/**
 * Drawn directly in scene coordinates, without at(). The flaps come last because they overlap the
 * opening and the sides.
 */
const carton = `
  <path d="M92 640 225 700 358 640V800L225 868 92 800Z" fill="#c99b6a"/><path d="M225 700 358 640V800L225 868Z" fill="#b58556"/>
  <path d="M92 640 225 582 358 640 225 700Z" fill="#8d6640"/><path d="M92 640 48 604 180 548 225 582Z" fill="#ddb384"/><path d="M358 640 402 604 270 548 225 582Z" fill="#d2a674"/>`

/**
 * Round caps add 3 units at both ends of a dash, so "2 16" shows as dots 8 long with gaps of 10.
 */
const linkTo = (path: string, linked: boolean) =>
  `<path d="${path}" fill="none" stroke="${linked ? GREEN : "#8fa6b8"}" stroke-width="6" stroke-linecap="round" stroke-dasharray="${linked ? "none" : "2 16"}"/>`

/**
 * One flag switches the line, the controller's screen and the router's lights together, so the
 * picture can't show half a connection.
 */
const pair = (linked: boolean) =>
  `${linkTo("M206 352C226 322 226 322 246 322", linked)}${shade(118, 462, 92)}${at(38, 258, 0.8, controller(linked ? "linked" : "wave"))}${shade(330, 420, 92)}${at(242, 270, 0.76, router(linked))}`

/**
 * The flag concerns the cloud and its line alone. Controller and router are already connected at
 * this step, so they are drawn linked either way.
 */
const sky = (linked: boolean) =>
  `${linkTo("M336 470C336 430 312 424 276 412", linked)}${linkTo("M176 530H242", true)}
  ${at(102, 270, 0.82, cloud(linked))}${shade(106, 640, 80)}${at(34, 464, 0.72, controller("linked"))}${shade(336, 606, 82)}${at(252, 476, 0.7, router(true))}`

const alone = (screen: "wave" | "linked") =>
  `${shade(225, 636, 140)}${at(115, 372, 1.1, controller(screen))}`

/**
 * Keys become file names, with the look appended. Within a scene later parts cover earlier ones,
 * so the order is shadow, object, garden.
 */
const STUDIO: Record<string, string> = {
  box: `${shade(225, 850, 190)}${carton}${at(110, 262, 1, card)}`,
  velkor: alone("wave") + garden,
  "velkor-ok": alone("linked") + garden,
  router: pair(false) + garden,
  "router-ok": pair(true) + garden,
  "cloud-wait": sky(false) + garden,
  "cloud-ok": sky(true) + garden,
  personaliza: `${shade(225, 446, 88)}${at(153, 268, 0.72, controller("linked"))}${garden}`,
  listo: `${at(40, 430, 1.1, plant)}${at(290, 430, 1.1, plant)}${shade(225, 576, 150)}${at(115, 296, 1.1, controller("linked"))}`,
}

/**
 * Scene units are enlarged 1.6 times, 450 × 1000 to 720 × 1600. The glow is wider than the scene
 * and is cut off at its sides.
 */
const studio = (content: string, look: Look) =>
  `<svg viewBox="0 0 450 1000" width="720" height="1600">${defs(look)}<rect width="450" height="1000" fill="url(#room)"/><circle cx="225" cy="400" r="330" fill="url(#glow)"/>${content}</svg>`

/**
 * Width and height are the part's own box, as noted above each part. A wrong pair would crop the
 * part or leave a margin.
 */
const CLASSIC: Record<string, [width: number, height: number, content: string]> = {
  smartphone: [220, 450, phone],
  co2: [200, 250, controller("wave")],
  router: [240, 180, router(false)],
  server: [160, 300, server],
  shield_and_lock: [120, 140, shield],
  qr: [230, 316, card],
}

async function draw() {
  // Creates the parent folder as well, which the files saved outside studio need, since
  // writeFileSync makes no folders.
  mkdirSync(`${FOLDER}/studio`, { recursive: true })
  const browser = await launchBrowser()
  const page = await browser.newPage()
  const save = async (file: string, svg: string, type: "image/png" | "image/webp") => {
    // The browser draws the svg as an image onto a canvas, which can encode WebP as well as PNG.
    // An svg loaded as an image needs the xmlns attribute; replace() adds it to the first tag, the
    // root.
    const address = await page.evaluate(
      async ([source, kind]) => {
        const picture = new Image()
        // The # of the colours and of url(#shell) would end a data URL early, so the source has to
        // be encoded.
        picture.src = `data:image/svg+xml,${encodeURIComponent(source!)}`
        // Before decoding finishes the picture has no reliable size, and the canvas below takes
        // its size from it.
        await picture.decode()
        const canvas = Object.assign(document.createElement("canvas"), {
          width: picture.width,
          height: picture.height,
        })
        canvas.getContext("2d")?.drawImage(picture, 0, 0)
        // The quality of 0.86 counts for WebP; PNG is lossless and ignores it.
        return canvas.toDataURL(kind, 0.86)
      },
      [svg.replace("<svg", '<svg xmlns="http://www.w3.org/2000/svg"'), type],
    )
    // What follows the comma of "data:image/webp;base64,…" is the content; base64 itself contains
    // no comma.
    writeFileSync(`${FOLDER}/${file}`, Buffer.from(address.split(",")[1] ?? "", "base64"))
  }
  // Nine scenes in two looks make 18 files, such as router-ok-dark.webp.
  for (const [name, content] of Object.entries(STUDIO)) {
    for (const look of ["light", "dark"] as const) {
      await save(`studio/${name}-${look}.webp`, studio(content, look), "image/webp")
    }
  }
  for (const [name, [width, height, content]] of Object.entries(CLASSIC)) {
    // Twice the part's box in pixels, so co2 comes out at 400 × 500. These pictures exist in the
    // light look alone.
    const svg = `<svg viewBox="0 0 ${width} ${height}" width="${width * 2}" height="${height * 2}">${defs("light")}${content}</svg>`
    await save(`${name}.png`, svg, "image/png")
  }
  await browser.close()
}

void draw()
