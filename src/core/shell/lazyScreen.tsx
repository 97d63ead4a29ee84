import { type ComponentType, lazy, Suspense } from "react"
import { ErrorBoundary, Spinner } from "@/core/ui"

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
        <Suspense fallback={<Loading />}>
          <Screen />
        </Suspense>
      </ErrorBoundary>
    )
  }
}

// Most screens are there before anybody needs to be told that they are coming.
function Loading() {
  return (
    <div
      aria-busy="true"
      className="flex h-full min-h-40 items-center justify-center fade-motion [animation-delay:250ms]"
    >
      <Spinner className="size-7" />
    </div>
  )
}
