import { useInfiniteQuery, useQuery, useQueryClient } from "@tanstack/react-query"
import { type ActivityRecord, listActivityEvents, listActivityFilterOptions } from "@/core/activity"
import { ACTIVITY_PAGE_SIZE, type ActivityFilters, activityListQuery } from "./model/filters"

/** The log is on this device: it needs no network, and nothing of it outlives the screen. */
const LOCAL = { networkMode: "always", retry: false, staleTime: 0, gcTime: 0 } as const

interface ActivityFeedInput {
  identity: string
  filters: ActivityFilters
}

export function useActivityFeed({ identity, filters }: ActivityFeedInput) {
  const cache = useQueryClient()
  const key = ["activity", identity]
  const options = useQuery({
    ...LOCAL,
    queryKey: [...key, "options", filters],
    queryFn: listActivityFilterOptions,
  })
  const pages = useInfiniteQuery({
    ...LOCAL,
    queryKey: [...key, "events", filters],
    queryFn: ({ pageParam }) => listActivityEvents(activityListQuery(filters, pageParam)),
    initialPageParam: null as ActivityRecord | null,
    getNextPageParam: (page) => (page.length === ACTIVITY_PAGE_SIZE ? (page.at(-1) ?? null) : null),
  })

  return {
    events: pages.data?.pages.flat() ?? [],
    options: options.data ?? { screenIds: [], deviceIds: [], controlIds: [] },
    loading: pages.isPending || options.isPending,
    loadingMore: pages.isFetchingNextPage,
    hasMore: pages.hasNextPage,
    error: pages.isError || options.isError,
    loadMore: () => void pages.fetchNextPage(),
    retry: () => void cache.resetQueries({ queryKey: key }),
  }
}
