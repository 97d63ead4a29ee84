import { findDecoration } from "@/areas/catalogue"
import {
  IMAGE_DECORATION_ID,
  MIN_DECORATION_SCALE,
  type PlanSize,
  sortDecorationsByZ,
  TELEMETRY_DECORATION_PREFIX,
} from "@/areas/stage"
import type { Point2, RoomDecoration } from "@/places/layout"
import { commit, type PlanEditor, primaryDecoration } from "./editor"

const MAX_SCALE_STEP = 5
const DEVICE_STEP = 80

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
  // Moved aside a little, so that one added after the other doesn't hide it.
  const aside = decorations.length % 3
  const added: RoomDecoration = {
    ...decoration,
    x: Math.max(24, plan.width / 2 - 48 + aside * 36),
    y: Math.max(24, plan.height / 2 - 48 + aside * 32),
    z: decorations.length,
    scale: item?.defaultScale ?? 1,
    rotation: 0,
  }
  return commit(editor, { decorations: [...decorations, added] }, id)
}

export function placeDevice(editor: PlanEditor, plan: PlanSize, deviceId: string): PlanEditor {
  const { devices } = editor.layout
  if (Object.hasOwn(devices, deviceId)) return commit(editor, {})
  const index = Object.keys(devices).length
  const at = {
    x: Math.max(24, plan.width / 2 - 40 + (index % 3) * DEVICE_STEP),
    y: Math.max(24, plan.height / 2 - 40 + Math.floor(index / 3) * DEVICE_STEP),
  }
  // The canvas would show it inside anyway, but the plan's pictures elsewhere would cut it off.
  at.x = Math.min(at.x, plan.width - DEVICE_STEP)
  at.y = Math.min(at.y, plan.height - DEVICE_STEP)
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
