import { useState } from "react"
import { flushSync } from "react-dom"
import { Button, Spinner } from "@/core/ui"
import { discardPendingAttempt } from "./claim/storedAttempt"
import { ProvisioningV3Flow } from "./ProvisioningV3Flow"

export function ProvisioningV3Screen() {
  const [visit, setVisit] = useState(0)
  const [isRestarting, setIsRestarting] = useState(false)
  const [discardFailed, setDiscardFailed] = useState(false)

  async function startOver() {
    // The old flow lets go first: a hand-over that still runs would store its attempt afterwards.
    flushSync(() => {
      setIsRestarting(true)
      setDiscardFailed(false)
    })
    setDiscardFailed(!(await discardPendingAttempt()))
    setVisit((last) => last + 1)
    setIsRestarting(false)
  }

  return (
    <div className="flex h-full min-h-0 flex-col">
      {isRestarting ? (
        <div className="flex flex-1 items-center justify-center">
          <Spinner className="size-7" label="Empezando de nuevo…" />
        </div>
      ) : (
        <ProvisioningV3Flow key={visit}>
          <Button variant="outline" onClick={() => void startOver()}>
            Empezar de nuevo
          </Button>
          {discardFailed && (
            <p role="alert" className="order-first w-full py-1 text-sm text-danger">
              No se pudo descartar el intento guardado. Vuelve a pulsar «Empezar de nuevo».
            </p>
          )}
        </ProvisioningV3Flow>
      )}
    </div>
  )
}
