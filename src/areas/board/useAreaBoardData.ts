import { useQueries } from "@tanstack/react-query"
import { useEffect, useMemo, useState } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { deviceAlarmQueries, useAlarmNews } from "@/devices/alarms"
import { type DeviceView, useOverviewDevices } from "@/live/views"
import { useOrganizerQueries } from "@/organizer/items/queries"
import { type BoardAlarms, collectBoardAlarms } from "./model/alarms"

export function useAreaBoardData(roomId: string) {
  const { views, isLoading, isError } = useOverviewDevices()
  const devices = useMemo(
    () =>
      views
        .filter((view) => view.roomId === roomId)
        .sort((a, b) => a.device.name.localeCompare(b.device.name)),
    [views, roomId],
  )
  const { alarms, status, hiddenCount } = useAreaBoardAlarms(devices)
  const organizer = useAreaOrganizerItems(roomId)
  return {
    devices,
    devicesLoading: isLoading,
    devicesError: isError,
    alarms,
    alarmsStatus: status,
    alarmsHidden: hiddenCount,
    ...organizer,
  }
}

type AskedDevice = DeviceRecord & { id: string }

function useAreaBoardAlarms(views: readonly DeviceView[]): BoardAlarms {
  const asked = views.map(({ device }) => device).filter((d): d is AskedDevice => Boolean(d.id))
  const queries = useQueries({
    queries: asked.map(({ id }) => ({
      ...deviceAlarmQueries.board(id),
      refetchInterval: 60_000,
    })),
  })
  useAlarmNews(asked.map(({ id }) => id))
  return collectBoardAlarms(
    views.length,
    queries.map(({ data, isError, isPending, fetchStatus }, index) => {
      const items = data?.items ?? []
      const isPaused = fetchStatus === "paused"
      return {
        device: asked[index]!,
        items,
        total: data?.total ?? items.length,
        isUnreachable: isError || isPaused,
        isPending: isPending && !isPaused,
      }
    }),
  )
}

/** The open tasks and the coming events, the earliest first. */
function useAreaOrganizerItems(roomId: string) {
  const today = useStartOfToday()
  const { tasksRead, eventsRead } = useOrganizerQueries({
    tasksQueryParams: { room_id: roomId, completed: false },
    eventsQueryParams: { room_id: roomId, start_date: new Date(today).toISOString() },
  })
  return { tasks: tasksRead, events: eventsRead }
}

const startOfToday = () => new Date().setHours(0, 0, 0, 0)

function useStartOfToday(): number {
  const [today, setToday] = useState(startOfToday)
  useEffect(() => {
    const timer = setInterval(() => setToday(startOfToday()), 60_000)
    return () => clearInterval(timer)
  }, [])
  return today
}
