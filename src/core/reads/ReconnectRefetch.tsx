import { useQueryClient } from "@tanstack/react-query"
import { type ReactNode, useEffect, useRef } from "react"
import { useOnlineStatus } from "@/core/platform"

export function ReconnectRefetch({ children }: { children: ReactNode }) {
  const cache = useQueryClient()
  const { isOnline } = useOnlineStatus()
  const wasOnline = useRef(isOnline)

  useEffect(() => {
    const isBack = isOnline && !wasOnline.current
    wasOnline.current = isOnline
    if (isBack) void cache.refetchQueries({ type: "active" }, { cancelRefetch: false })
  }, [isOnline, cache])

  return children
}
