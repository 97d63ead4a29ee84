import { AlarmsTile } from "./BoardTiles"
import type { BoardAlarm, BoardStatus } from "./model/alarms"

const alarm = (id: string, severity: string, message: string): BoardAlarm => ({
  id,
  severity,
  message,
  deviceId: "a",
  deviceName: "Flower tent",
  triggeredAt: new Date().toISOString(),
})
const ALARMS = [
  alarm("1", "critical", "Humidity above 70 % for ten minutes"),
  alarm("2", "medium", "CO₂ low"),
  alarm("3", "low", "Door open"),
]

function tile(status: BoardStatus, alarms: BoardAlarm[] = []) {
  return (
    <div className="max-w-sm">
      <AlarmsTile
        alarms={alarms}
        hiddenCount={0}
        status={status}
        onOpenList={() => {}}
        onOpenAlarm={() => {}}
      />
    </div>
  )
}

export const previews = {
  "Three alarms": tile("ready", ALARMS),
  "One device did not answer": tile("partial", ALARMS.slice(0, 1)),
  "No alarms": tile("ready"),
  Offline: tile("offline"),
  Loading: tile("loading"),
}
