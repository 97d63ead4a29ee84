import { queryOptions, useMutation, useQuery, useQueryClient } from "@tanstack/react-query"
import { useCallback, useEffect, useEffectEvent, useState } from "react"
import { readOf } from "@/core/reads"
import { keepNotificationsConnected, type SocketStatus } from "./connection"
import { fetchNotifications, markNotificationRead } from "./notificationApi"

const inboxQuery = queryOptions({
  queryKey: ["notifications"],
  queryFn: () => fetchNotifications(),
  refetchInterval: 30_000,
})

interface SocketOptions {
  onNotification(): void
  enabled?: boolean
}

function useNotificationSocket({ onNotification, enabled = true }: SocketOptions) {
  const [status, setStatus] = useState<SocketStatus>("disconnected")
  const notify = useEffectEvent(onNotification)

  useEffect(() => {
    if (!enabled) return
    return keepNotificationsConnected({ onStatus: setStatus, onNotification: () => notify() })
  }, [enabled])

  const isEnabled = useCallback(() => enabled, [enabled])
  return { status: enabled ? status : ("disabled" as const), isEnabled }
}

export function useNotifications() {
  const cache = useQueryClient()
  const inbox = useQuery(inboxQuery)
  const { data: items = [], isLoading } = inbox
  const read = readOf(inbox)
  const reload = () => cache.invalidateQueries({ queryKey: inboxQuery.queryKey })
  const { mutate: markRead } = useMutation({ mutationFn: markNotificationRead, onSuccess: reload })
  useNotificationSocket({ onNotification: () => void reload() })

  const unread = items.filter((item) => item.read_at === null).length
  const isOutdated = read.kind === "known" && read.outdated
  const retry = read.kind === "failed" || isOutdated ? read.retry : undefined
  return { items, unread, isLoading, retry, markRead: (id: string) => markRead(id) }
}
