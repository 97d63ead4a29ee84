import type { ComponentType } from "react"
import { ErrorBoundary, Spinner } from "@/core/ui"
import { lazyPart, PartFailed } from "./lazyPart"

/** A screen that is loaded on first use, with its own boundary for failures. */
export function lazyScreen(load: () => Promise<ComponentType>): ComponentType {
  const Screen = lazyPart(load, { Waiting, Failed })
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each screen, at load.
  return function LazyScreen() {
    return (
      <ErrorBoundary>
        <Screen />
      </ErrorBoundary>
    )
  }
}

// Most screens are there before anybody needs to be told that they are coming.
function Waiting() {
  return (
    <div
      aria-busy="true"
      className="flex h-full min-h-40 items-center justify-center fade-motion [animation-delay:250ms]"
    >
      <Spinner className="size-7" />
    </div>
  )
}

function Failed({ onRetry }: { onRetry: () => void }) {
  return <PartFailed className="h-full" onRetry={onRetry} />
}
