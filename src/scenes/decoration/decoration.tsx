import type { ComponentType } from "react"
import { lazyPart } from "@/core/lazy"
import { ErrorBoundary } from "@/core/ui"

const Nothing = () => null

/** A part that only pleases: while its code is on its way, and when it fails, nothing is there. */
export function decoration<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
): ComponentType<Props> {
  const Part = lazyPart(load, { Waiting: Nothing, Failed: Nothing })
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each part, at load.
  return function Decoration(props: Props) {
    return (
      <ErrorBoundary fallback={<Nothing />}>
        <Part {...props} />
      </ErrorBoundary>
    )
  }
}
