import {
  type ComponentType,
  createContext,
  lazy,
  Suspense,
  use,
  useEffect,
  useMemo,
  useState,
} from "react"
import { logger } from "@/core/log"
import { hasNetwork } from "@/core/platform"
import { ErrorState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type PartRequest, useNewerApp } from "./newerApp"

interface LazyPartOptions<Props> {
  /** Shown while the code is on its way, with what the part itself was given. */
  Waiting?: ComponentType<Props>
  /** Shown when it didn't arrive. */
  Failed?: ComponentType<Props & { onRetry: () => void }>
}

interface Retry {
  request: PartRequest
  press(): void
  /** Without anybody's press, which alone may load the app anew. */
  askAgain(): void
}

const Retry = createContext<Retry>({ request: { isPressed: false }, press() {}, askAgain() {} })

/**
 * A part of a screen whose code is loaded on first use. A failed load is shown in the part's place,
 * where "Try again" asks the network again; a failure of the part itself goes to its boundary.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { Waiting = PartWaiting, Failed = PartFailed }: LazyPartOptions<Props> = {},
): ComponentType<Props> {
  let failure: unknown
  // biome-ignore lint/correctness/noComponentHookFactories: called once for each part, at load.
  function FailedLoad(props: Props) {
    const { request, press, askAgain } = use(Retry)
    useEffect(() => {
      window.addEventListener("online", askAgain)
      return () => window.removeEventListener("online", askAgain)
    }, [askAgain])
    return useNewerApp(request, failure) ? (
      <Waiting {...props} />
    ) : (
      <Failed {...props} onRetry={press} />
    )
  }
  // React keeps what a load gave for good, a failure too: trying again takes a fresh one.
  const attempt = (): ComponentType<Props> =>
    lazy(async () => {
      try {
        return { default: await load() }
      } catch (error) {
        logger.warn("[lazy] a part of the app didn't load", error)
        failure = error
        latest = attempt()
        return { default: FailedLoad }
      }
    }) as unknown as ComponentType<Props>
  let latest = attempt()

  // biome-ignore lint/correctness/noComponentHookFactories: called once for each part, at load.
  return function LazyPart(props: Props) {
    const [request, setRequest] = useState(() => ({ Part: latest, isPressed: false }))
    const retry = useMemo(() => {
      const ask = (isPressed: boolean) => setRequest({ Part: latest, isPressed })
      return { request, press: () => ask(true), askAgain: () => ask(false) }
    }, [request])
    const { Part } = request
    return (
      <Retry value={retry}>
        <Suspense fallback={<Waiting {...props} />}>
          <Part {...props} />
        </Suspense>
      </Retry>
    )
  }
}

function PartWaiting() {
  const { t } = useTranslation()
  return (
    <p className="flex items-center justify-center gap-3 py-16 text-sm text-muted-foreground fade-motion [animation-delay:250ms]">
      <Spinner />
      {t("common.loading", "Loading…")}
    </p>
  )
}

interface PartFailedProps {
  onRetry: () => void
  className?: string
}

export function PartFailed({ onRetry, className }: PartFailedProps) {
  const { t } = useTranslation()
  return (
    <ErrorState
      title={hasNetwork() ? undefined : t("common.offline")}
      className={className}
      onRetry={onRetry}
    />
  )
}
