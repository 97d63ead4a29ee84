import type { Node } from "@xyflow/react"
import { canonicalDecorationId, findDecoration } from "@/areas/catalogue"
import {
  DECORATION_SIZE,
  IMAGE_DECORATION_ID,
  type PlanSize,
  readTelemetryReference,
  sortDecorationsByZ,
  type TelemetryReference,
} from "@/areas/stage"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import type { RoomDecoration, RoomLayout } from "@/places/layout"

export type RoomNodeType = Node<
  { name: string; backgroundImage?: string; isEmpty: boolean; emptyMessage?: string },
  "roomNode"
>
export type DecorationNodeType = Node<
  {
    decorationId: string
    icon: string
    label: string
    rotation: number
    scale: number
    imageUrl?: string
    opacity?: number
    /** Absent while decorations are locked. */
    onSelect?: (id: string, isAdding: boolean) => void
  },
  "decorationNode"
>
export type DeviceNodeType = Node<
  {
    name: string
    status: string
    deviceId: string
    dashboard_id: string | null
    device_type: string
    driver_type: string
  },
  "deviceNode"
>
export type TelemetryNodeType = Node<
  { deviceId: string; metricKey: string; deviceName: string; color?: string },
  "telemetryNode"
>
export type CanvasNode = RoomNodeType | DecorationNodeType | DeviceNodeType | TelemetryNodeType

export interface CanvasLocks {
  ico: boolean
  dev: boolean
}

export interface PlanArea {
  roomId: string
  name: string
  backgroundImage: string | null
  devices: readonly DeviceRecord[]
  emptyMessage: string
  size: PlanSize
  deviceSize: number
  locks: CanvasLocks
  labelOf: (labelKey: string) => string
}

const DECORATIONS_Z = 10
const DEVICES_Z = 40

export function buildCanvasNodes(
  area: PlanArea,
  layout: RoomLayout,
  selection: readonly string[],
  onSelect: DecorationNodeType["data"]["onSelect"],
): CanvasNode[] {
  const room = roomNode(area, layout.decorations.length > 0)
  const inRoom = { parentId: room.id, extent: "parent" as const }
  const decorations = sortDecorationsByZ(layout.decorations).flatMap((decoration) => {
    const { id, x, y, z, catalogItemId } = decoration
    const reference = readTelemetryReference(catalogItemId)
    const content = reference
      ? telemetryContent(area, decoration, reference)
      : decorationContent(area, decoration, area.locks.ico ? undefined : onSelect)
    if (!content) return []
    const place = { id, position: { x, y }, zIndex: DECORATIONS_Z + z, draggable: !area.locks.ico }
    return [{ ...content, ...place, ...inRoom, selected: selection.includes(id) }]
  })
  const devices = area.devices.flatMap((device): DeviceNodeType[] => {
    const { device_id, name, status, dashboard_id, device_type, driver_type } = device
    if (!Object.hasOwn(layout.devices, device_id)) return []
    return [
      {
        id: device_id,
        type: "deviceNode",
        position: layout.devices[device_id]!,
        width: area.deviceSize,
        height: area.deviceSize,
        zIndex: DEVICES_Z,
        draggable: !area.locks.dev,
        data: {
          name,
          status,
          deviceId: deviceKey(device),
          dashboard_id,
          device_type,
          driver_type,
        },
        ...inRoom,
      },
    ]
  })
  return [room, ...decorations, ...devices]
}

function roomNode(
  { roomId, name, backgroundImage, devices, emptyMessage, size }: PlanArea,
  isFurnished: boolean,
) {
  const isEmpty = devices.length === 0
  return {
    id: `room-${roomId}`,
    type: "roomNode",
    position: { x: 0, y: 0 },
    ...size,
    zIndex: 0,
    // Pulling at the floor moves the view: on a phone the plan leaves no other place to do so.
    draggable: false,
    data: {
      name,
      backgroundImage: backgroundImage ?? undefined,
      isEmpty,
      // New things land in the middle, where they would cover it.
      emptyMessage: isEmpty && !isFurnished ? emptyMessage : undefined,
    },
  } satisfies RoomNodeType
}

function telemetryContent(
  { devices }: PlanArea,
  { imageUrl }: RoomDecoration,
  { deviceRef, metricKey }: TelemetryReference,
): Pick<TelemetryNodeType, "type" | "data"> {
  const device = devices.find(({ id, device_id }) => id === deviceRef || device_id === deviceRef)
  return {
    type: "telemetryNode",
    data: {
      deviceId: device ? deviceKey(device) : deviceRef,
      metricKey,
      deviceName: device?.name ?? deviceRef,
      color: imageUrl,
    },
  }
}

function decorationContent(
  { labelOf }: PlanArea,
  { id, catalogItemId, rotation, scale, imageUrl, opacity }: RoomDecoration,
  onSelect: DecorationNodeType["data"]["onSelect"],
): Pick<DecorationNodeType, "type" | "data" | "width" | "height"> | null {
  const item = findDecoration(canonicalDecorationId(catalogItemId))
  if (!item && catalogItemId !== IMAGE_DECORATION_ID) return null
  return {
    type: "decorationNode",
    width: DECORATION_SIZE,
    height: DECORATION_SIZE,
    data: {
      decorationId: id,
      icon: item?.id ?? IMAGE_DECORATION_ID,
      label: item ? labelOf(item.labelKey) : "",
      rotation,
      scale,
      imageUrl,
      opacity,
      onSelect,
    },
  }
}

/**
 * The canvas measures its nodes once and shows none that isn't measured; a rebuilt node therefore
 * takes over the measure, and while it is being dragged also the place, of the one it replaces.
 */
export function replaceNodes(shown: readonly CanvasNode[], built: CanvasNode[]): CanvasNode[] {
  const byId = new Map(shown.map((node) => [node.id, node]))
  return built.map((node) => {
    const previous = byId.get(node.id)
    if (!previous) return node
    const { measured, dragging, position } = previous
    return { ...node, measured, ...(dragging && { dragging, position }) }
  })
}
