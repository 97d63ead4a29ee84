import { QueryClientProvider } from "@tanstack/react-query"
import { type ReactNode, useLayoutEffect, useState } from "react"
import { appQueryClient } from "./queryClient"
import { startPersistedReads } from "./startPersistedReads"

/** Shows its children only once the cache holds the identity's stored reads. */
export function PersistedReadsProvider({ children }: { children: ReactNode }) {
  const [restored, setRestored] = useState(false)

  useLayoutEffect(() => {
    const stop = startPersistedReads(appQueryClient)
    setRestored(true)
    return stop
  }, [])

  return restored && <QueryClientProvider client={appQueryClient}>{children}</QueryClientProvider>
}
