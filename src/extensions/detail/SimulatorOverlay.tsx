import { useEffect, useRef } from "react"
import { BUILD_CONFIG } from "@/core/config"
import { tokenStorage } from "@/core/session"
import { Button, ErrorState } from "@/core/ui"
import { FullScreenLayer } from "@/extensions/layer"
import { useTranslation } from "@/i18n"

const TOKEN_EVERY_MS = 30 * 60_000

type SimulatorOverlayProps = { growId?: string; onClose: () => void; origin?: string }

/** An extension's own page in a frame. The access token goes to exactly its origin. */
export function SimulatorOverlay(props: SimulatorOverlayProps) {
  const { growId, onClose, origin = BUILD_CONFIG.SIMULATOR_ORIGIN } = props
  const { t } = useTranslation()
  return (
    <FullScreenLayer
      label={t("simulator.title")}
      onClose={onClose}
      data-testid="simulator-overlay"
      className="bg-black pt-(--safe-top) text-white"
    >
      <Button
        variant="ghost"
        size="icon"
        data-testid="simulator-close"
        aria-label={t("simulator.close")}
        onClick={onClose}
        className="self-end hover:bg-white/15 hover:text-white"
      >
        ✕
      </Button>
      {origin ? <SimulatorFrame origin={origin} growId={growId} /> : <ErrorState />}
    </FullScreenLayer>
  )
}

function SimulatorFrame({ origin, growId }: { origin: string; growId?: string }) {
  const { t } = useTranslation()
  const frame = useRef<HTMLIFrameElement>(null)
  const sendToken = () => {
    const token = tokenStorage.getToken()
    if (token) frame.current?.contentWindow?.postMessage({ type: "AUTH_TOKEN", token }, origin)
  }
  const latest = useRef(sendToken)
  latest.current = sendToken

  useEffect(() => {
    const timer = setInterval(() => latest.current(), TOKEN_EVERY_MS)
    return () => clearInterval(timer)
  }, [])

  const address = new URL(origin)
  if (growId) address.searchParams.set("grow_id", growId)
  return (
    <iframe
      ref={frame}
      data-testid="simulator-iframe"
      title={t("simulator.title")}
      src={address.href}
      allow="accelerometer; gyroscope"
      onLoad={sendToken}
      className="min-h-0 w-full flex-1 border-0"
    />
  )
}
