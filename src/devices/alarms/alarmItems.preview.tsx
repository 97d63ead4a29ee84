import { AlarmItem } from "./AlarmItem"
import type { DeviceAlarm } from "./model/alarm"

const alarm: DeviceAlarm = {
  id: "1",
  type: "temp_high",
  severity: "high",
  message: "Too warm: 33.6 (limit 33)",
  triggered_at: "2026-01-12T09:30:00Z",
  active: true,
}

const ignore = () => undefined

export const previews = {
  Active: <AlarmItem alarm={alarm} onAck={ignore} />,
  "Being acknowledged": <AlarmItem alarm={alarm} onAck={ignore} acking />,
  Acknowledged: (
    <AlarmItem alarm={{ ...alarm, acknowledged_at: "2026-01-12T09:32:00Z" }} onAck={ignore} />
  ),
  "Long message": (
    <AlarmItem
      alarm={{ ...alarm, severity: "medium", message: "The tank is nearly empty. ".repeat(20) }}
      onAck={ignore}
    />
  ),
  "Over, without details": (
    <AlarmItem
      alarm={{ id: "2", active: false, resolved_at: "2026-01-12T10:05:00Z", severity: null }}
      muted
    />
  ),
}
