import { useEffect, useState } from "react"
import { Button } from "@/core/ui"
import { timeLeft } from "./model/timeLeft"

interface ClaimCountdownOverlayProps {
  waitUntil: number | null
  onRetryPassword?: () => void
  onBack?: () => void
}

export function ClaimCountdownOverlay(props: ClaimCountdownOverlayProps) {
  const { waitUntil, onRetryPassword, onBack } = props
  const now = useNow(waitUntil !== null)
  const counting = waitUntil !== null && waitUntil > now
  return (
    <>
      {counting && (
        <p role="status" className="tabular text-sm">
          Conectando el equipo… {timeLeft(waitUntil, now)}
        </p>
      )}
      {onRetryPassword && (
        <Button variant="secondary" onClick={onRetryPassword}>
          Reintentar contraseña
        </Button>
      )}
      {onBack && (
        <Button variant="secondary" onClick={onBack}>
          Atrás
        </Button>
      )}
    </>
  )
}

function useNow(running: boolean): number {
  const [now, setNow] = useState(() => performance.now())
  useEffect(() => {
    if (!running) return
    setNow(performance.now())
    const timer = setInterval(() => setNow(performance.now()), 1000)
    return () => clearInterval(timer)
  }, [running])
  return now
}
