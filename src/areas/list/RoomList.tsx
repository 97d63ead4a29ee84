import { House, SearchX } from "lucide-react"
import { type ReactNode, useMemo } from "react"
import type { Read } from "@/core/reads"
import { Button, EmptyState, ErrorState, Notice, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalDevice } from "@/live/records"
import type { LocalRoom } from "@/places/runtime"
import { RoomCard, type RoomCardActions } from "./RoomCard"
import "./list.css"

interface RoomListProps extends RoomCardActions {
  rooms: readonly LocalRoom[]
  devices: Read<LocalDevice[]>
  isLoading: boolean
  isError: boolean
  onRetry: () => void
  /** How many areas are stored but can't be read. */
  unreadableCount: number
  searchQuery: string
  onCreate: () => void
  banner?: ReactNode
}

export function RoomList({ banner, ...list }: RoomListProps) {
  return (
    <>
      {banner}
      <Gaps {...list} />
      <RoomListContent {...list} />
    </>
  )
}

/** What the list below doesn't know or can't show. */
function Gaps({ devices, rooms, unreadableCount, onRetry }: RoomListProps) {
  const { t } = useTranslation()
  const isOutdated = devices.kind === "failed" || (devices.kind === "known" && devices.outdated)
  return (
    <>
      {unreadableCount > 0 && (
        <Notice role="alert" action={{ label: t("common.try_again"), run: onRetry }}>
          {t("rooms.unreadable", { count: unreadableCount })}
        </Notice>
      )}
      {isOutdated && rooms.length > 0 && (
        <Notice role="alert" action={{ label: t("common.try_again"), run: devices.retry }}>
          {t("inventory.load_error")}
        </Notice>
      )}
    </>
  )
}

const NO_DEVICES: LocalDevice[] = []

function RoomListContent({
  rooms,
  devices,
  isLoading,
  isError,
  onRetry,
  unreadableCount,
  searchQuery,
  onCreate,
  ...actions
}: Omit<RoomListProps, "banner">) {
  const { t } = useTranslation()
  const isKnown = devices.kind === "known" || devices.kind === "none"
  const devicesByRoom = useMemo(
    () => groupByRoom(devices.kind === "known" ? devices.data : NO_DEVICES),
    [devices],
  )
  const query = searchQuery.toLowerCase()
  const matching = rooms.filter((room) => room.name.toLowerCase().includes(query))

  if (isLoading && rooms.length === 0) {
    return (
      <p className="flex items-center justify-center gap-3 py-16 text-muted-foreground">
        <Spinner />
        {t("rooms.loading", "Cargando áreas...")}
      </p>
    )
  }
  if (rooms.length > 0 && matching.length === 0) {
    return (
      <EmptyState
        data-testid="rooms-search-empty"
        icon={<SearchX aria-hidden />}
        title={t("rooms.search_no_results", { query: searchQuery })}
      />
    )
  }
  if (rooms.length === 0 && isError) {
    return (
      <ErrorState
        title={t("rooms.error_title", "Áreas no disponibles")}
        description={t("rooms.error_desc")}
        onRetry={onRetry}
      />
    )
  }
  if (rooms.length === 0 && unreadableCount > 0) return null
  if (rooms.length === 0) {
    return (
      <EmptyState
        icon={<House aria-hidden />}
        title={t("rooms.empty_title", "No hay áreas creadas aún")}
        description={t("rooms.empty_desc")}
        action={<Button onClick={onCreate}>{t("rooms.new_room")}</Button>}
      />
    )
  }
  return (
    <div className="grid grid-cols-1 gap-4 sm:grid-cols-2 lg:grid-cols-3 2xl:grid-cols-4">
      {matching.map((room) => (
        <RoomCard
          key={room.room_id}
          room={room}
          devices={isKnown ? (devicesByRoom.get(room.room_id) ?? NO_DEVICES) : null}
          {...actions}
        />
      ))}
    </div>
  )
}

function groupByRoom(devices: readonly LocalDevice[]): Map<string, LocalDevice[]> {
  const groups = new Map<string, LocalDevice[]>()
  for (const device of devices) {
    if (!device.room_id) continue
    const group = groups.get(device.room_id)
    if (group) group.push(device)
    else groups.set(device.room_id, [device])
  }
  return groups
}
