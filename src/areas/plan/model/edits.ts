import { findDecoration } from "@/areas/catalogue"
import {
  decorationBox,
  IMAGE_DECORATION_ID,
  MIN_DECORATION_SCALE,
  type PlanSize,
  sortDecorationsByZ,
  TELEMETRY_DECORATION_PREFIX,
} from "@/areas/stage"
import type { Point2, RoomDecoration } from "@/places/layout"
import { commit, type PlanEditor, primaryDecoration } from "./editor"
import { DEVICE_SPACE, deviceBox, freePlace } from "./freePlace"

const MAX_SCALE_STEP = 5

export function liveValueId(deviceKey: string, metricKey: string): string {
  return `${TELEMETRY_DECORATION_PREFIX}${deviceKey}__${metricKey}`
}

export function addDecoration(
  editor: PlanEditor,
  plan: PlanSize,
  decoration: Pick<RoomDecoration, "id" | "catalogItemId" | "imageUrl">,
): PlanEditor {
  const { id, catalogItemId } = decoration
  const item = findDecoration(catalogItemId)
  const isSpecial =
    catalogItemId === IMAGE_DECORATION_ID || catalogItemId.startsWith(TELEMETRY_DECORATION_PREFIX)
  if (!item && !isSpecial) return editor

  const { decorations } = editor.layout
  const aside = decorations.length % 3
  const wanted = {
    x: Math.max(24, plan.width / 2 - 48 + aside * 36),
    y: Math.max(24, plan.height / 2 - 48 + aside * 32),
  }
  const added: RoomDecoration = {
    ...decoration,
    ...wanted,
    z: decorations.length,
    scale: item?.defaultScale ?? 1,
    rotation: 0,
  }
  const boxAt = (place: Point2) => decorationBox({ ...added, ...place })
  const placed = { ...added, ...freePlace(editor.layout, plan, wanted, boxAt) }
  return commit(editor, { decorations: [...decorations, placed] }, id)
}

export function placeDevice(editor: PlanEditor, plan: PlanSize, deviceId: string): PlanEditor {
  const { devices } = editor.layout
  if (Object.hasOwn(devices, deviceId)) return commit(editor, {})
  const index = Object.keys(devices).length
  const wanted = {
    x: Math.max(24, plan.width / 2 - 40 + (index % 3) * DEVICE_SPACE),
    y: Math.max(24, plan.height / 2 - 40 + Math.floor(index / 3) * DEVICE_SPACE),
  }
  // The canvas would show it inside anyway, but the plan's pictures elsewhere would cut it off.
  wanted.x = Math.min(wanted.x, plan.width - DEVICE_SPACE)
  wanted.y = Math.min(wanted.y, plan.height - DEVICE_SPACE)
  const at = freePlace(editor.layout, plan, wanted, deviceBox)
  return commit(editor, { devices: { ...devices, [deviceId]: at } })
}

type DecorationChange = (decoration: RoomDecoration) => Partial<RoomDecoration>

export const resizeBy =
  (step: number): DecorationChange =>
  ({ scale }) => ({
    scale: Math.max(MIN_DECORATION_SCALE, Math.min(MAX_SCALE_STEP, scale + step)),
  })

export const rotateBy =
  (step: number): DecorationChange =>
  ({ rotation }) => ({ rotation: (rotation + step + 360) % 360 })

export function changeSelected(editor: PlanEditor, change: DecorationChange): PlanEditor {
  const { layout, selection } = editor
  if (selection.length === 0) return editor
  return commit(editor, {
    decorations: layout.decorations.map((decoration) =>
      selection.includes(decoration.id) ? { ...decoration, ...change(decoration) } : decoration,
    ),
  })
}

export type LayerDirection = "forward" | "backward"

export function moveLayer(editor: PlanEditor, direction: LayerDirection): PlanEditor {
  const moved = primaryDecoration(editor)
  if (!moved) return editor
  const sorted = sortDecorationsByZ(editor.layout.decorations)
  const from = sorted.indexOf(moved)
  const others = sorted.toSpliced(from, 1)
  const to = Math.max(0, from + (direction === "forward" ? 1 : -1))
  const decorations = others.toSpliced(to, 0, moved).map((one, z) => ({ ...one, z }))
  return commit(editor, { decorations })
}

export function removeSelected(editor: PlanEditor): PlanEditor {
  const { layout, selection } = editor
  if (selection.length === 0) return editor
  return commit(editor, {
    decorations: layout.decorations.filter(({ id }) => !selection.includes(id)),
  })
}

export interface DroppedNode {
  type: "roomNode" | "decorationNode" | "deviceNode" | "telemetryNode"
  id: string
  position: Point2
}

export function dropNode(editor: PlanEditor, { type, id, position }: DroppedNode): PlanEditor {
  const { devices, decorations } = editor.layout
  const { x, y } = position
  if (type === "roomNode") return editor
  if (type === "deviceNode") return commit(editor, { devices: { ...devices, [id]: { x, y } } })
  return commit(
    editor,
    { decorations: decorations.map((one) => (one.id === id ? { ...one, x, y } : one)) },
    type === "decorationNode" ? id : undefined,
  )
}
