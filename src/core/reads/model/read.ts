/** What is known of something that was asked for: not knowing, nothing and failed are three answers. */
export type Read<Data> =
  | { kind: "unknown" }
  | { kind: "none" }
  /** `outdated`: the last refresh failed, and this is older. */
  | { kind: "known"; data: Data; outdated: boolean; retry: () => void }
  | { kind: "failed"; error: unknown; retry: () => void }

/** The members of a query's result that tell them apart; other sources can make them by hand. */
export interface ReadResult<Data> {
  data: Data | undefined
  error: unknown
  refetch: () => unknown
  failureReason?: unknown
  fetchStatus?: "fetching" | "paused" | "idle"
}

const holdsNothing = (data: unknown) => data === null || (Array.isArray(data) && data.length === 0)

export function readOf<Data>(
  result: ReadResult<Data>,
  isNone: (data: NonNullable<Data>) => boolean = holdsNothing,
): Read<NonNullable<Data>> {
  const { data, fetchStatus } = result
  const retry = () => void result.refetch()
  // A repetition that waits for the network may wait for hours.
  const error = result.error ?? (fetchStatus === "paused" ? result.failureReason : null)
  if (data === undefined) return error ? { kind: "failed", error, retry } : { kind: "unknown" }
  // An old "nothing" doesn't say that there is nothing now.
  if (data === null || isNone(data)) {
    return error ? { kind: "failed", error, retry } : { kind: "none" }
  }
  return { kind: "known", data, outdated: Boolean(error), retry }
}
