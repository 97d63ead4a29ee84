import { type ComponentType, lazy, Suspense } from "react"
import { ErrorBoundary } from "@/core/ui"

/** A screen that is loaded on first use, with its own boundary for failures. */
export function lazyScreen(load: () => Promise<ComponentType>): ComponentType {
  // React keeps a failed load for good; a fresh one lets "try again" ask the network again.
  const attempt = () =>
    lazy(async () => {
      try {
        return { default: await load() }
      } catch (error) {
        Screen = attempt()
        throw error
      }
    })
  let Screen = attempt()

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, at load.
  return function LazyScreen() {
    return (
      <ErrorBoundary>
        <Suspense fallback={<div aria-busy="true" />}>
          <Screen />
        </Suspense>
      </ErrorBoundary>
    )
  }
}
