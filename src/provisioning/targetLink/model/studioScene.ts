/*
 * Picks the studio picture for a view and works out where its parts and effects go.
 * chooseStudioScene turns the phase, the confirmations and two progress channels into a picture
 * name. That name selects a row of STUDIO_ART_BOXES, which studioEffects consults before it marks
 * a part, and placeArt turns the row's fractions into pixels for a given frame. No state is kept
 * here: the caller remembers the last picture and passes it back in.
 */
import type { ProgressChannels } from "./motor"
import type { SceneView } from "./view"

/** In their order of stacking. */
export const STUDIO_PICTURES = [
  "box",
  "cloud-ok",
  "cloud-wait",
  "velkor",
  "velkor-ok",
  "listo",
  "personaliza",
  "router",
  "router-ok",
] as const

export type StudioPicture = (typeof STUDIO_PICTURES)[number]

/**
 * "cloud-ok" and "cloud-wait" both give "cloud", while "box" comes back as it is.
 */
export const familyOf = (picture: StudioPicture) => picture.replace(/-(ok|wait)$/, "")

export function chooseStudioScene(
  view: SceneView,
  progress: ProgressChannels,
  previous: StudioPicture,
): StudioPicture {
  const { phase, confirmed, interruption } = view
  switch (phase) {
    case "identification":
      return "box"
    case "device":
      return "velkor"
    case "pairing":
      return confirmed.paired ? "velkor-ok" : "velkor"
    case "networks":
      return "router"
    case "wifi":
      // The Wi-Fi step starts on the paired device and turns to the router once expansion reaches
      // 0.5 or an interruption comes. Testing previous makes that one-way: a restart puts
      // expansion back, yet a scene that had reached "router" stays there.
      return !interruption && previous !== "router" && progress.expansion < 0.5
        ? "velkor-ok"
        : "router"
    case "router":
      return confirmed.routerConnected ? "router-ok" : "router"
    case "server":
      return confirmed.serverConfirmed ? "cloud-ok" : "cloud-wait"
    case "added":
      return "listo"
    default:
      // Name, area and notifications end up here. Without the server's confirmation they still
      // wait at the cloud; an interruption skips the wait for formReveal.
      if (!confirmed.serverConfirmed) return "cloud-wait"
      return !interruption && progress.formReveal < 0.5 ? "cloud-ok" : "personaliza"
  }
}

/** Left, top, width, height. */
export type Rect = readonly [number, number, number, number]
/** Centre and radii. */
export type Ring = readonly [number, number, number, number]

interface ArtBoxes {
  qr?: Rect
  code?: Rect
  velkor?: Rect
  velkorRing?: Ring
  router?: Rect
  routerRing?: Ring
  cloud?: Rect
  /** From the router to the cloud. */
  rise?: { from: readonly [number, number]; to: readonly [number, number] }
}

const device = {
  velkor: [0.2556, 0.372, 0.4889, 0.275],
  velkorRing: [0.5, 0.636, 0.3111, 0.0238],
} as const
const withRouter = {
  velkor: [0.0844, 0.258, 0.3556, 0.2],
  velkorRing: [0.2622, 0.462, 0.2044, 0.0156],
  router: [0.5378, 0.27, 0.4053, 0.1368],
  routerRing: [0.7333, 0.42, 0.2044, 0.0156],
} as const
const withCloud = {
  cloud: [0.2267, 0.27, 0.5467, 0.1476],
  velkor: [0.0756, 0.464, 0.32, 0.18],
  velkorRing: [0.2356, 0.64, 0.1778, 0.0136],
  router: [0.56, 0.476, 0.3733, 0.126],
  routerRing: [0.7467, 0.606, 0.1822, 0.0139],
  rise: { from: [0.7467, 0.47], to: [0.6133, 0.412] },
} as const

/** Where the parts stand, as fractions of the pictures that design/targetLink.ts draws. */
export const STUDIO_ART_BOXES: Record<StudioPicture, ArtBoxes> = {
  box: { qr: [0.3222, 0.324, 0.3556, 0.16], code: [0.3111, 0.502, 0.3778, 0.044] },
  velkor: device,
  "velkor-ok": device,
  router: withRouter,
  "router-ok": withRouter,
  "cloud-wait": withCloud,
  "cloud-ok": withCloud,
  personaliza: { velkor: [0.34, 0.268, 0.32, 0.18], velkorRing: [0.5, 0.446, 0.1956, 0.015] },
  listo: { velkor: [0.2556, 0.296, 0.4889, 0.275], velkorRing: [0.5, 0.576, 0.3333, 0.0255] },
}

/**
 * Width over height.
 */
const PICTURE_SHAPE = 0.45

export interface Box {
  left: number
  top: number
  width: number
  height: number
}

/** The picture covers the frame and keeps its shape. */
export function placeArt(frame: { width: number; height: number }) {
  // A frame of 300 by 800 needs a width of 360, so left becomes -30 and the sides are cut. One of
  // 450 by 800 gets a height of 1000 and a top of -100.
  const width = Math.max(frame.width, PICTURE_SHAPE * frame.height)
  const height = width / PICTURE_SHAPE
  const left = (frame.width - width) / 2
  const top = (frame.height - height) / 2
  const rect = ([x, y, w, h]: Rect): Box => ({
    left: left + x * width,
    top: top + y * height,
    width: w * width,
    height: h * height,
  })
  return {
    height,
    rect,
    // Centre and radii become the box around the ring, and grow widens it about the same centre.
    // The ring [0.5, 0.6, 0.2, 0.02] with grow 2 covers x from 0.1 to 0.9 and y from 0.56 to 0.64.
    ring: ([x, y, rx, ry]: Ring, grow = 1) =>
      rect([x - rx * grow, y - ry * grow, 2 * rx * grow, 2 * ry * grow]),
  }
}

export const ringAround = ([x, y, w, h]: Rect, across: number, down: number): Ring => [
  x + w / 2,
  y + h / 2,
  w * across,
  h * down,
]

export interface StudioEffects {
  waves: "velkorRing" | "routerRing" | null
  rise: boolean
  ripples: "entry" | "device" | null
  error: "velkorRing" | "routerRing" | "cloud" | null
}

export function studioEffects(view: SceneView, picture: StudioPicture): StudioEffects {
  const boxes = STUDIO_ART_BOXES[picture]
  const { stage, interruption, actions } = view
  // Null for a part that the picture lacks: a server failure seen while "router" stands marks
  // nothing, as that row has no cloud.
  const ifDrawn = <Name extends "velkorRing" | "routerRing" | "cloud">(name: Name) =>
    boxes[name] ? name : null
  // A cancel leaves error null. Failures of the network, form and router phases share the router's
  // ring.
  const failed = interruption?.kind === "failure" ? interruption.phase : null
  return {
    waves:
      stage === "LOCAL_CONNECTING"
        ? ifDrawn("velkorRing")
        : stage === "NETWORK_SEARCHING" || stage === "ROUTER_CONNECTING"
          ? ifDrawn("routerRing")
          : null,
    rise: stage === "SERVER_CONNECTING" && Boolean(boxes.rise),
    ripples:
      actions.identity && picture === "box"
        ? "entry"
        : actions.device && boxes.velkor
          ? "device"
          : null,
    error: !failed
      ? null
      : failed === "local"
        ? ifDrawn("velkorRing")
        : ifDrawn(failed === "server" ? "cloud" : "routerRing"),
  }
}
