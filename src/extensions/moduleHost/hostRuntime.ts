import * as ReactQuery from "@tanstack/react-query"
import * as React from "react"
import * as jsxRuntime from "react/jsx-runtime"
import * as ReactDOM from "react-dom"
import { onUserChange } from "@/core/session"

export interface ModuleHostRuntime {
  ReadCacheProvider: typeof ReactQuery.QueryClientProvider
  readCache: ReactQuery.QueryClient
}

/**
 * What a module's script takes from the app instead of bringing it along: a second React couldn't
 * render inside the first. local-service/extensions/modules/README.md tells authors about it.
 */
function shareLibraries() {
  const { useQuery, useInfiniteQuery, useMutation, useQueryClient } = ReactQuery
  Object.assign(window, {
    OmbrixHost: Object.freeze({
      React,
      ReactDOM,
      jsxRuntime,
      ReactQuery: Object.freeze({ useQuery, useInfiniteQuery, useMutation, useQueryClient }),
    }),
  })
}

let runtime: ModuleHostRuntime | null = null

export function getModuleHostRuntime(): ModuleHostRuntime | null {
  return runtime
}

/** Once for each run of the app. */
export function createModuleHostRuntime(): ModuleHostRuntime {
  const readCache = new ReactQuery.QueryClient({
    defaultOptions: { queries: { retry: 1, networkMode: "offlineFirst" } },
  })
  shareLibraries()
  onUserChange(() => {
    void readCache.cancelQueries()
    readCache.clear()
  })
  runtime = { ReadCacheProvider: ReactQuery.QueryClientProvider, readCache }
  return runtime
}
