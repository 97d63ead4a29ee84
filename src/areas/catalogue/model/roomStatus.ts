export interface StatusDevice {
  status?: string | null
  has_critical_alert?: boolean | null
}

export interface RoomStatusChip {
  kind: "alert" | "online" | "offline" | "unknown"
  value: number
  labelKey:
    | "rooms.chips_alert"
    | "rooms.chips_online"
    | "rooms.chips_offline"
    | "rooms.status_unknown"
}

export type RoomAggregateStatus = "online" | "offline" | "critical" | "unknown"

export const ROOM_STATUS_BORDER: Record<RoomAggregateStatus, string> = {
  online: "border border-l-4 border-emerald-500/50 border-l-emerald-500",
  offline: "border border-l-4 border-amber-500/50 border-l-amber-500",
  critical: "border border-l-4 border-rose-500/60 border-l-rose-500",
  unknown: "border border-l-4 border-l-muted-foreground/50",
}

type AreaDevices = readonly StatusDevice[] | null

/** Null, or a device of unknown status: the service hasn't told how the area is. */
function hasUnknown(devices: AreaDevices): boolean {
  return devices === null || devices.some((device) => device.status === "unknown")
}

export function roomStatusChips(devices: AreaDevices): RoomStatusChip[] {
  const count = (matches: (device: StatusDevice) => boolean) => devices?.filter(matches).length ?? 0
  const chips: RoomStatusChip[] = [
    {
      kind: "alert",
      value: count((device) => device.has_critical_alert === true),
      labelKey: "rooms.chips_alert",
    },
    {
      kind: "online",
      value: count((device) => device.status === "online"),
      labelKey: "rooms.chips_online",
    },
    {
      kind: "offline",
      value: count((device) => device.status === "offline"),
      labelKey: "rooms.chips_offline",
    },
  ]
  if (hasUnknown(devices)) {
    chips.push({ kind: "unknown", value: 1, labelKey: "rooms.status_unknown" })
  }
  return chips.filter((chip) => chip.value > 0)
}

export function roomAggregateStatus(devices: AreaDevices): RoomAggregateStatus {
  if (devices?.some((device) => device.has_critical_alert === true)) return "critical"
  if (devices?.some((device) => device.status === "offline")) return "offline"
  return hasUnknown(devices) ? "unknown" : "online"
}
