/*
 * Computes where each object of the classic scene stands and how visible it is, purely from the
 * view and the progress channels. Positions are blends between fixed poses, opacities are products
 * of factors from 0 to 1, and neither keeps state between calls. The layout uses both, and the
 * link paints share `serverReveal`, so that server, shield and their links appear together.
 */
import type { ProgressChannels } from "./motor"
import type { SceneView } from "./view"
import { isWifiStage } from "./wifiFormShown"

/**
 * The coordinate space of all boxes below; the layout scales it to the frame.
 */
export const SURFACE = { width: 390, height: 844 }

type Box = readonly [x: number, y: number, width: number, height: number]

const CLASSIC_BOXES = {
  phone: {
    identification: [70, 320, 250, 500],
    pairing: [18, 560, 126, 250],
    form: [12, 620, 100, 205],
  },
  device: { pairing: [232, 358, 122, 156], cloud: [232, 402, 122, 156] },
  router: { pairing: [39, 176, 151, 112], form: [54, 112, 282, 210], cloud: [214, 220, 146, 109] },
  server: [38, 164, 92, 170],
  shield: [151, 279, 48, 56],
  card: [103, 44, 184, 253],
} as const

export type ClassicObject = "phone" | "device" | "router" | "server" | "shield" | "qr-card"

/**
 * Share 0 gives `from`, share 1 gives `to`: a phone going from x 70 to 18 stands at 44 halfway.
 */
const between = (from: Box, to: Box, share: number) =>
  from.map((start, index) => start + ((to[index] ?? 0) - start) * share) as unknown as Box

/**
 * Blends are nested, and the outer one wins: at expansion 1 the phone is in its form pose whatever
 * chapter says.
 */
export function classicBoxes(progress: ProgressChannels): Record<ClassicObject, Box> {
  const { chapter, expansion, postLayout } = progress
  const { phone, device, router, server, shield, card } = CLASSIC_BOXES
  return {
    phone: between(between(phone.identification, phone.pairing, chapter), phone.form, expansion),
    device: between(device.pairing, device.cloud, postLayout),
    router: between(between(router.pairing, router.form, expansion), router.cloud, postLayout),
    server,
    shield,
    "qr-card": card,
  }
}

const ROUTER_STAGES = [
  "NETWORK_SEARCHING",
  "FORM_ALLOWED",
  "ROUTER_CONNECTING",
  "ROUTER_CONFIRMED",
  "SERVER_CONNECTING",
  "SERVER_CONFIRMED",
]

/**
 * Stays 0 until postLayout passes 0.78, then climbs to 1 over the rest: 0.89 gives 0.5.
 */
export const serverReveal = ({ postLayout }: ProgressChannels) =>
  Math.min(1, Math.max(0, (postLayout - 0.78) / 0.22))

export function classicOpacities(
  view: SceneView,
  progress: ProgressChannels,
): Record<ClassicObject, number> {
  const { chapter, expansion, postLayout, postRetire, formReveal } = progress
  const { stage, notice } = view
  const story = 1 - postRetire
  const beforeForms = formReveal > 0.98 ? 0 : story
  const besideForm = isWifiStage(view) && postLayout < 0.05 ? 1 - expansion : 1
  // Applies to the phone alone; a notice about the server leaves it at full strength.
  const dimmed = notice && notice.phase !== "server" ? 0.35 : 1
  const routerShown =
    ROUTER_STAGES.includes(stage) || postLayout > 0.02 || (notice && notice.phase !== "local")
  const cloud = serverReveal(progress) * beforeForms
  return {
    phone: besideForm * story * dimmed,
    device: chapter * beforeForms * besideForm,
    router: routerShown ? beforeForms : 0,
    server: cloud,
    shield: cloud,
    "qr-card": 1 - chapter,
  }
}
