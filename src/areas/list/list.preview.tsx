import type { LocalDevice } from "@/live/records"
import { createEmptyLayout } from "@/places/layout"
import type { LocalRoom } from "@/places/runtime"
import type { RoomCardActions } from "./RoomCard"
import { RoomList } from "./RoomList"

const room = (id: string, members: Partial<LocalRoom> = {}): LocalRoom => ({
  room_id: id,
  name: "Flower tent",
  start_date: "2026-01-14",
  created_at: "",
  updated_at: "",
  background_image: null,
  layout: createEmptyLayout(),
  mode: "2d",
  icon: null,
  ...members,
})
const device = (id: string, room_id: string, members: Partial<LocalDevice> = {}): LocalDevice => ({
  device_id: id,
  name: id,
  status: "online",
  dashboard_id: null,
  device_type: "",
  driver_type: "",
  mqtt_client_id: id,
  has_critical_alert: false,
  rssi: null,
  room_id,
  ...members,
})

const actions: RoomCardActions = {
  onUpdate: async () => {},
  onDelete: async () => {},
  onEnterRoom: () => {},
  onSetBackgroundImage: async () => true,
  onRemoveBackgroundImage: async () => true,
  isUpdatingBackgroundImage: false,
}
const list = {
  ...actions,
  rooms: [],
  devices: { kind: "none" } as const,
  unreadableCount: 0,
  isLoading: false,
  isError: false,
  onRetry: () => {},
  searchQuery: "",
  onCreate: () => {},
}

const known = (data: LocalDevice[]) => ({
  kind: "known" as const,
  data,
  outdated: false,
  retry: () => {},
})

export const previews = {
  "Calm, offline, in alarm, with a long name": (
    <RoomList
      {...list}
      rooms={[
        room("calm"),
        room("offline", { mode: "simple", icon: "leaf", name: "Nursery" }),
        room("alarm", { name: "Mother plants and everything else that grows beside them" }),
      ]}
      devices={known([
        device("a", "calm"),
        device("b", "offline"),
        device("c", "offline", { status: "offline" }),
        device("d", "alarm", { has_critical_alert: true }),
        device("e", "alarm", { status: "offline" }),
      ])}
    />
  ),
  "Devices couldn't be read, and an area neither": (
    <RoomList
      {...list}
      rooms={[room("a")]}
      devices={{ kind: "failed", error: null, retry: () => {} }}
      unreadableCount={1}
    />
  ),
  Loading: <RoomList {...list} isLoading />,
  Failed: <RoomList {...list} isError />,
  Empty: <RoomList {...list} />,
  "Nothing found": <RoomList {...list} rooms={[room("a")]} searchQuery="greenhouse" />,
}
