/*
 * Works out the four links of the classic scene in two independent parts. `linkPaths` derives the
 * curves from the objects' boxes, and `linkPaints` derives from view and progress how much of each
 * curve is drawn and whether it has failed. The layout joins both by link name and needs new paths
 * only when boxes move, whereas the paints can change with every frame.
 */
import { serverReveal } from "./classicScene"
import type { ProgressChannels } from "./motor"
import type { SceneView } from "./view"
import { isWifiStage } from "./wifiFormShown"

/** In the units of the drawing surface. */
export interface Rect {
  x: number
  y: number
  width: number
  height: number
}

type Point = readonly [x: number, y: number]
/**
 * A cubic Bézier curve: start, two control points, end.
 */
type Curve = readonly [from: Point, control: Point, control: Point, to: Point]

/**
 * The layout also builds element ids from these names, such as local-base and local-color, so the
 * markup must match them.
 */
export type LinkName = "local" | "network" | "secure" | "server"

export interface LinkObjects {
  phone: Rect
  device: Rect
  router: Rect
  server: Rect
}

/** The part of the router's picture that is its body, where links attach. */
const ROUTER_BODY = { top: 104 / 180, height: 76 / 180 }

const written = ([from, first, second, to]: Curve) => {
  const point = ([x, y]: Point) => `${x.toFixed(2)} ${y.toFixed(2)}`
  return `M${point(from)}C${point(first)} ${point(second)} ${point(to)}`
}

/** The base curve of each link, and the one that its colour takes back. */
export function linkPaths(objects: LinkObjects): Record<LinkName, { base: string; color: string }> {
  // `on` takes fractions of a box: (1, 0.3) is on the right edge, 30% down from the top.
  const { phone, device, router, server } = objects
  const on = (box: Rect, x: number, y: number): Point => [
    box.x + box.width * x,
    box.y + box.height * y,
  ]
  // In the pairing pose the router has y 176 and height 112, so its body starts at about 240.7 and
  // still ends at 288.
  const body = {
    ...router,
    y: router.y + router.height * ROUTER_BODY.top,
    height: router.height * ROUTER_BODY.height,
  }
  const moved = ([x, y]: Point, dx: number, dy: number): Point => [x + dx, y + dy]

  const [phoneRight, deviceLeft] = [on(phone, 1, 0.3), on(device, 0, 0.78)]
  const [deviceTop, bodyBottom] = [on(device, 0.5, 0), on(body, 0.6, 1)]
  const [bodyLeft, serverRight] = [on(body, 0, 0.55), on(server, 1, 0.82)]
  const [serverBottom, phoneTop] = [on(server, 0.35, 1), on(phone, 0.5, 0)]
  // Control points move with the gap but by at least 12, so the curve keeps its bend when the two
  // come close. From 358 to 288 the gap is 70 and the rise 31.5.
  const rise = Math.max(12, Math.abs(deviceTop[1] - bodyBottom[1]) * 0.45)
  const curves: Record<LinkName, Curve> = {
    local: [phoneRight, moved(phoneRight, 48, 0), moved(deviceLeft, -48, 24), deviceLeft],
    network: [deviceTop, moved(deviceTop, 0, -rise), moved(bodyBottom, 0, rise), bodyBottom],
    secure: [bodyLeft, moved(bodyLeft, -30, 0), moved(serverRight, 30, 0), serverRight],
    server: [serverBottom, moved(serverBottom, 0, 90), moved(phoneTop, 0, -90), phoneTop],
  }
  const paths = Object.entries(curves).map(([name, curve]) => {
    const base = written(curve)
    // Reversed, so the colour grows from the end that the base reached last; the server link keeps
    // one direction for both.
    const back = written(curve.toReversed() as unknown as Curve)
    return [name, { base, color: name === "server" ? base : back }]
  })
  return Object.fromEntries(paths)
}

export interface LinkPaint {
  /** How much of each curve is drawn. */
  base: number
  color: number
  failed: boolean
}

export function linkPaints(
  view: SceneView,
  progress: ProgressChannels,
): Record<LinkName, LinkPaint> {
  const { confirmed, interruption } = view
  // A cancelled step counts as no failure and leaves the links in their usual paint.
  const failed = interruption?.kind === "failure" ? interruption.phase : null
  const beside = isWifiStage(view) && progress.postLayout < 0.05 ? 0 : 1
  const revealed = serverReveal(progress)
  const paint = (grow: number, green: number, factor: number, isFailed: boolean): LinkPaint => {
    const shown = (1 - progress.postRetire) * factor
    // A failed link is coloured as far as it has grown: with grow 1 and green 0.3, the colour
    // covers 1 instead of 0.3.
    return { base: grow * shown, color: (isFailed ? grow : green) * shown, failed: isFailed }
  }
  const { localGrow, localGreen, routerGrow, routerGreen, secureGrow } = progress
  const { serverReturn, serverGreen } = progress
  const routerFailed = failed === "network" || failed === "router"
  // A failure no longer marks a link whose step is already confirmed.
  return {
    local: paint(localGrow, localGreen, beside, failed === "local" && !confirmed.paired),
    network: paint(routerGrow, routerGreen, beside, routerFailed && !confirmed.routerConnected),
    secure: paint(secureGrow, 0, revealed, false),
    server: paint(
      serverReturn,
      serverGreen,
      revealed,
      failed === "server" && !confirmed.serverConfirmed,
    ),
  }
}
