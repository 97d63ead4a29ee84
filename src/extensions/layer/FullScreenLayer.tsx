import { type ReactNode, useEffect, useRef } from "react"
import { createPortal } from "react-dom"
import { BACK_EVENT } from "@/core/platform"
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
 * The layer's content hears of the back button first, however late it began to listen: our listener
 * joins the end of the line anew for each press.
 */
function onUnhandledBack(run: () => void): () => void {
  function handle(event: Event) {
    if (event.defaultPrevented) return
    event.preventDefault()
    run()
  }
  const queue = () => {
    window.removeEventListener(BACK_EVENT, handle)
    window.addEventListener(BACK_EVENT, handle, { once: true })
  }
  window.addEventListener(BACK_EVENT, queue, { capture: true })
  return () => {
    window.removeEventListener(BACK_EVENT, queue, { capture: true })
    window.removeEventListener(BACK_EVENT, handle)
  }
}
