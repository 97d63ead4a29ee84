// TEMPORARY until core/reads has it
import type { ReactNode } from "react"
import { ErrorState, Spinner } from "@/core/ui"
export type Read<D> =
  | { kind: "unknown" }
  | { kind: "none" }
  | { kind: "known"; data: D; outdated: boolean; retry(): void }
  | { kind: "failed"; error: unknown; retry(): void }
export function readOf<D>(q: { data?: D; error: unknown; refetch: () => unknown }): Read<D> {
  const retry = () => void q.refetch()
  if (q.data !== undefined)
    return Array.isArray(q.data) && q.data.length === 0
      ? { kind: "none" }
      : { kind: "known", data: q.data, outdated: !!q.error, retry }
  return q.error ? { kind: "failed", error: q.error, retry } : { kind: "unknown" }
}
export function ReadView<D>(p: {
  read: Read<D>
  empty?: ReactNode
  failure?: ReactNode
  children: (d: D) => ReactNode
}) {
  if (p.read.kind === "unknown") return <Spinner label="loading" />
  if (p.read.kind === "none") return p.empty
  if (p.read.kind === "failed") return <ErrorState title={p.failure} onRetry={p.read.retry} />
  return p.children(p.read.data)
}
