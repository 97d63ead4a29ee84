/*
 * Turns a view and the motor's progress into styles and SVG paths. A render places the objects
 * first and hands their boxes to the link drawing, so links follow the pictures within the same
 * frame. `resize` sets the scale that the zones over the card use, but it draws nothing itself; a
 * render has to follow for the zones to take it up.
 */
import { type ClassicObject, classicBoxes, classicOpacities, SURFACE } from "../model/classicScene"
import { type LinkName, type LinkPaint, linkPaints, linkPaths, type Rect } from "../model/links"
import type { ProgressChannels } from "../model/motor"
import type { SceneView } from "../model/view"
import { part, setOperable } from "../scene/elements"

const OBJECTS: ClassicObject[] = ["phone", "device", "router", "server", "shield", "qr-card"]

/** Places separate pictures on one scaled surface and draws the links between them. */
export function createClassicLayout(shell: HTMLElement) {
  const frame = part(shell, "product-frame")
  const surface = part(shell, "scene")
  const device = part<HTMLButtonElement>(shell, "device")
  const zones = part(shell, "qr-actions")
  // Rounded boxes for which the paths were last written; empty means that the next render writes
  // them in any case.
  let linkKey = ""
  let scale = 1

  function placeObjects(view: SceneView, progress: ProgressChannels) {
    const boxes = classicBoxes(progress)
    const opacities = classicOpacities(view, progress)
    for (const name of OBJECTS) {
      const [x, y, width, height] = boxes[name]
      const element = part(shell, name)
      const shown = opacities[name] > 0.02
      Object.assign(element.style, {
        left: `${x}px`,
        top: `${y}px`,
        width: `${width}px`,
        height: `${height}px`,
        opacity: String(opacities[name]),
      })
      // The attribute is removed first and set again only for objects at or below 0.02 opacity, so
      // screen readers skip what can't be seen.
      element.toggleAttribute("aria-hidden", false)
      if (!shown) element.setAttribute("aria-hidden", "true")
    }
    const selectable = view.actions.device
    device.classList.toggle("is-selectable", selectable)
    device.disabled = !selectable
    // A device that is selectable but practically invisible leaves the tab order.
    device.tabIndex = selectable && opacities.device > 0.02 ? 0 : -1
    placeZones(view.actions.identity && opacities["qr-card"] > 0.02, boxes["qr-card"])
    zones.style.opacity = String(opacities["qr-card"])
    return boxes
  }

  /** The zones keep a finger's size, however small the card under them is. */
  function placeZones(operable: boolean, [x, y, width, height]: readonly number[]) {
    // The zones get scaled numbers and the surface's own offset, since they don't take part in its
    // transform.
    const card = { width: (width ?? 0) * scale, height: (height ?? 0) * scale }
    Object.assign(zones.style, {
      left: `${surface.offsetLeft + (x ?? 0) * scale}px`,
      top: `${(y ?? 0) * scale}px`,
      width: `${card.width}px`,
      height: `${card.height}px`,
    })
    const [qr, code] = zones.children as unknown as [HTMLElement, HTMLElement]
    // At full scale the card is 253 high, so this zone gets about 144; below a card height of
    // about 77 the minimum of 44 takes over.
    Object.assign(qr.style, {
      left: "9%",
      width: "82%",
      top: "19%",
      height: `${Math.max(44, card.height * 0.57)}px`,
    })
    // Centred at 87% of the card's height: for 253 that is 220 minus 22, so the top lies at about
    // 198.
    Object.assign(code.style, {
      left: "9%",
      width: "82%",
      top: `${card.height * 0.87 - 22}px`,
      height: "44px",
    })
    setOperable(zones, operable)
  }

  function drawLinks(boxes: ReturnType<typeof classicBoxes>, paints: Record<LinkName, LinkPaint>) {
    // Compares in tenths of a unit; smaller movements keep the old paths.
    const key = JSON.stringify(
      Object.values(boxes).map((box) => box.map((value) => Math.round(value * 10))),
    )
    if (key !== linkKey) {
      linkKey = key
      const rect = ([x, y, width, height]: readonly [number, number, number, number]): Rect => ({
        x,
        y,
        width,
        height,
      })
      const paths = linkPaths({
        phone: rect(boxes.phone),
        device: rect(boxes.device),
        router: rect(boxes.router),
        server: rect(boxes.server),
      })
      for (const [name, { base, color }] of Object.entries(paths)) {
        shell.querySelector(`#${name}-base`)?.setAttribute("d", base)
        shell.querySelector(`#${name}-color`)?.setAttribute("d", color)
      }
    }
    // Paints change without any box moving, so they are applied on every render, outside the key
    // check.
    for (const [name, paint] of Object.entries(paints)) {
      drawShare(shell.querySelector(`#${name}-base`), paint.base, 0.9)
      const color = shell.querySelector<SVGPathElement>(`#${name}-color`)
      drawShare(color, paint.color, 1)
      color?.classList.toggle("failed", paint.failed)
    }
  }

  return {
    render(view: SceneView, progress: ProgressChannels) {
      drawLinks(placeObjects(view, progress), linkPaints(view, progress))
    },
    resize() {
      const { clientWidth: width, clientHeight: height } = frame
      // Shrinks but never enlarges. A frame of 390 by 422 gives 0.5, and the surface is then moved
      // 97.5 to the right.
      scale = Math.min(1, width / SURFACE.width, height / SURFACE.height)
      surface.style.transform = `scale(${scale})`
      surface.style.left = `${(width - SURFACE.width * scale) / 2}px`
      linkKey = ""
    },
  }
}

function drawShare(path: SVGElement | null, share: number, opacity: number) {
  if (!path) return
  // A share of 0.25 gives an offset of 0.75, which fits a path whose length counts as 1.
  path.style.strokeDashoffset = String(1 - share)
  path.style.opacity = share > 0.01 ? String(opacity) : "0"
}
