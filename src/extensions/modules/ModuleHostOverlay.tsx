import { X } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { logger } from "@/core/log"
import { Button, Spinner } from "@/core/ui"
import { useCropRuntime } from "@/extensions/cropRuntime"
import { FullScreenLayer } from "@/extensions/layer"
import { CROP_MODULE, mountModule } from "@/extensions/moduleHost"
import { useTranslation } from "@/i18n"

type ModuleHostOverlayProps = { slug: string; channel: string; onClose: () => void }

/** An opened module, over the whole app. */
export function ModuleHostOverlay({ slug, channel, onClose }: ModuleHostOverlayProps) {
  const { t } = useTranslation()
  const { state, containerRef } = useMountedModule(slug, channel)
  return (
    <FullScreenLayer
      label={slug}
      onClose={onClose}
      data-testid="ombrix-module-host"
      className="bg-background text-foreground"
    >
      <header
        data-testid="ombrix-module-header"
        className="flex justify-end pt-[calc(8px+var(--safe-top))] pr-[calc(8px+env(safe-area-inset-right))] pb-2"
      >
        <Button
          variant="ghost"
          size="icon"
          data-testid="ombrix-module-close"
          aria-label={t("ombrix.close", "Cerrar")}
          onClick={onClose}
          className="size-11"
        >
          <X aria-hidden="true" className="size-5" />
        </Button>
      </header>
      {/* Holds a module's own full-screen dialogs, which would cover the close button. */}
      <div className="min-h-0 flex-1 contain-layout">
        <div
          data-testid="ombrix-module-body"
          className="h-full overflow-y-auto pb-[env(safe-area-inset-bottom)]"
        >
          {state === "loading" && (
            <p role="status" className="flex items-center justify-center gap-3 py-16">
              <Spinner />
              {t("ombrix.opening", "Abriendo…")}
            </p>
          )}
          {state === "failed" && (
            <p role="alert" data-testid="ombrix-module-error" className="px-6 py-16 text-center">
              {t("ombrix.open_error", "No se pudo abrir el módulo")}
            </p>
          )}
          <div ref={containerRef} data-testid="ombrix-module-container" />
        </div>
      </div>
    </FullScreenLayer>
  )
}

/**
 * When each module has let go of what it held. A module's script is one object, however often it is
 * mounted: it must not begin anew while it still closes.
 */
const closings = new Map<string, Promise<unknown>>()

/** A module that never lets go must not keep the next opening waiting for ever. */
const MOST_CLOSING_MS = 15_000

function useMountedModule(slug: string, channel: string) {
  const containerRef = useRef<HTMLDivElement>(null)
  const { state: cropState, runtime } = useCropRuntime(slug === CROP_MODULE, async () =>
    closings.get(slug),
  )
  const [state, setState] = useState<"loading" | "shown" | "failed">("loading")

  useEffect(() => {
    setState(cropState === "error" ? "failed" : "loading")
    const container = containerRef.current
    if (cropState !== "ready" || !container) return
    const cancel = new AbortController()
    // An element of its own for each mount: the one before may still be on its way out.
    const place = document.createElement("div")
    container.append(place)
    const options = { signal: cancel.signal, ...(runtime && { runtime }) }
    const mounting = Promise.resolve(closings.get(slug)).then(() =>
      mountModule(slug, channel, place, options),
    )
    mounting.then(
      () => !cancel.signal.aborted && setState("shown"),
      (error) => {
        if (cancel.signal.aborted) return
        logger.warn("[ombrix] no se pudo abrir el modulo", error)
        setState("failed")
      },
    )
    return () => {
      cancel.abort()
      // A mount that ends only now is unmounted at once.
      const closing = mounting
        .then((module) => module.unmount())
        .catch(() => undefined)
        .finally(() => place.remove())
      const givingUp = new Promise((resolve) => setTimeout(resolve, MOST_CLOSING_MS))
      closings.set(slug, Promise.race([closing, givingUp]))
    }
  }, [slug, channel, cropState, runtime])

  return { state, containerRef }
}
