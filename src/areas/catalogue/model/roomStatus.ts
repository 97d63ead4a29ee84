export interface StatusDevice {
  status?: string | null
  has_critical_alert?: boolean | null
}

export interface RoomStatusChip {
  kind: "alert" | "online" | "offline"
  value: number
  labelKey: "rooms.chips_alert" | "rooms.chips_online" | "rooms.chips_offline"
}

export type RoomAggregateStatus = "online" | "offline" | "critical"

export const ROOM_STATUS_BORDER: Record<RoomAggregateStatus, string> = {
  online: "border border-l-4 border-emerald-500/50 border-l-emerald-500",
  offline: "border border-l-4 border-amber-500/50 border-l-amber-500",
  critical: "border border-l-4 border-rose-500/60 border-l-rose-500",
}

export function roomStatusChips(devices: readonly StatusDevice[] | null | undefined) {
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
  return chips.filter((chip) => chip.value > 0)
}

export function roomAggregateStatus(
  devices: readonly StatusDevice[] | null | undefined,
): RoomAggregateStatus {
  if (devices?.some((device) => device.has_critical_alert === true)) return "critical"
  return devices?.some((device) => device.status === "offline") ? "offline" : "online"
}
