import { useEffect, useEffectEvent, useState } from "react"
import { type FlowStatus, type MicroStages, runRegistration } from "@/provisioning/registration"

interface ProvisioningFlow {
  deviceMac: string
  pairingCode: string
  /** False once this set-up leads nowhere any more. */
  setSubmitting: (isSubmitting: boolean) => void
  onClaimed: () => void
  onSuccess: (deviceId: string) => void
  onStagesChange: (stages: MicroStages) => void
}

/** Runs while the step is shown, and once more for each `runAgain`. */
export function useProvisioningFlow(flow: ProvisioningFlow) {
  const { deviceMac, pairingCode } = flow
  const [flowStatus, setFlowStatus] = useState<FlowStatus>("running")
  const [run, setRun] = useState(1)
  const onStages = useEffectEvent(flow.onStagesChange)
  const setSubmitting = useEffectEvent(flow.setSubmitting)
  const onClaimed = useEffectEvent(flow.onClaimed)
  const onSuccess = useEffectEvent(flow.onSuccess)

  // biome-ignore lint/correctness/useExhaustiveDependencies: another number is another run.
  useEffect(() => {
    const leaving = new AbortController()
    void runRegistration({
      mac: deviceMac,
      pairingCode,
      signal: leaving.signal,
      onStages: (stages) => onStages(stages),
      onStatus: (status) => {
        setFlowStatus(status)
        setSubmitting(status !== "lost")
      },
      onClaimed: () => onClaimed(),
      onSuccess: (deviceId) => onSuccess(deviceId),
    })
    return () => leaving.abort()
  }, [deviceMac, pairingCode, run])

  return { flowStatus, runAgain: () => setRun((last) => last + 1) }
}
