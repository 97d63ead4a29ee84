import { queryOptions, useQuery, useQueryClient } from "@tanstack/react-query"
import { useMemo } from "react"
import { useSendOnce } from "@/core/reads"
import {
  activateExtension,
  deactivateExtension,
  getExtensionDetail,
  listExtensions,
} from "./extensionApi"
import type { ExtensionRecord } from "./model/records"
import { visibleExtensionSlugs } from "./visibleSlugs"

const STALE_MS = 30_000

const extensionQueries = {
  list: () =>
    queryOptions({ queryKey: ["extensions"], queryFn: listExtensions, staleTime: STALE_MS }),
  detail: (slug: string) =>
    queryOptions({
      queryKey: ["extension-detail", slug],
      queryFn: () => getExtensionDetail(slug),
      staleTime: STALE_MS,
      enabled: slug !== "",
    }),
}

function visibleOf(extensions: ExtensionRecord[] = []): ExtensionRecord[] {
  const visible = visibleExtensionSlugs()
  return extensions.filter(({ slug }) => visible.has(slug))
}

export function useExtensions() {
  const read = useQuery(extensionQueries.list())
  const extensions = useMemo(() => visibleOf(read.data), [read.data])
  return {
    extensions,
    isActive: (slug: string) =>
      extensions.some((one) => one.slug === slug && one.tenant_status === "active"),
    isLoading: read.data === undefined && read.isFetching,
    /** Nothing is known: that isn't an empty store. */
    hasFailed: read.data === undefined && !read.isFetching,
    retry: () => void read.refetch(),
    activate: useStatusChange(activateExtension).mutateAsync,
    deactivate: useStatusChange(deactivateExtension).mutateAsync,
  }
}

/** Sent once: a deactivation that waited for the network would delete data hours later. */
function useStatusChange(change: (slug: string) => Promise<void>) {
  const cache = useQueryClient()
  const refresh = (slug: string) =>
    Promise.all([
      cache.invalidateQueries({ queryKey: extensionQueries.list().queryKey }),
      cache.invalidateQueries({ queryKey: extensionQueries.detail(slug).queryKey }),
    ])
  return useSendOnce({
    mutationFn: change,
    onSuccess: (_, slug) => refresh(slug),
    // A lost answer doesn't tell whether the service acted.
    onError: (_, slug) => void refresh(slug),
  })
}

export function useExtensionDetail(slug: string) {
  const read = useQuery(extensionQueries.detail(slug))
  return {
    detail: read.data ?? null,
    isLoading: read.data === undefined && read.isFetching,
    error: read.error,
    /** The service has answered, and knows no such extension. */
    isMissing: read.data === null,
    retry: () => void read.refetch(),
  }
}
