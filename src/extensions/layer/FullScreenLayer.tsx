import { type ReactNode, useEffect, useRef } from "react"
import { createPortal } from "react-dom"
import { BACK_EVENT, useCoverApp } from "@/core/platform"
import { cn } from "@/core/ui"

type FullScreenLayerProps = {
  label: string
  onClose: () => void
  className?: string
  children: ReactNode
  "data-testid"?: string
}

/** Covers the whole app with something that isn't the app's own. */
export function FullScreenLayer({ label, onClose, className, ...rest }: FullScreenLayerProps) {
  const layer = useRef<HTMLDivElement>(null)
  const close = useRef(onClose)
  close.current = onClose
  useCoverApp(true)

  useEffect(() => {
    const app = document.getElementById("root")
    const opener = document.activeElement
    app?.toggleAttribute("inert", true)
    layer.current?.focus()
    const stopListening = onUnhandledBack(() => close.current())
    return () => {
      stopListening()
      app?.toggleAttribute("inert", false)
      if (opener instanceof HTMLElement) opener.focus()
    }
  }, [])

  return createPortal(
    <div
      ref={layer}
      role="dialog"
      aria-modal="true"
      aria-label={label}
      tabIndex={-1}
      className={cn("fixed inset-0 z-[1200] flex flex-col outline-none", className)}
      {...rest}
    />,
    document.body,
  )
}

/**
 * The layer's content hears of the back button first, however late it began to listen: we ask
 * everybody else with an event of our own before we take the press.
 */
function onUnhandledBack(run: () => void): () => void {
  let asking = false
  function handle(event: Event) {
    if (asking || event.defaultPrevented) return
    event.preventDefault()
    event.stopImmediatePropagation()
    asking = true
    const nobodyTookIt = window.dispatchEvent(new CustomEvent(BACK_EVENT, { cancelable: true }))
    asking = false
    if (nobodyTookIt) run()
  }
  window.addEventListener(BACK_EVENT, handle)
  return () => window.removeEventListener(BACK_EVENT, handle)
}
