import { useEffect, useEffectEvent, useState } from "react"
import { type FlowStatus, type MicroStages, runRegistration } from "@/provisioning/registration"

interface ProvisioningFlow {
  deviceMac: string
  pairingCode: string
  onSuccess: (deviceId: string) => void
  onStagesChange: (stages: MicroStages) => void
}

/** One run for as long as the step is shown. */
export function useProvisioningFlow(flow: ProvisioningFlow): FlowStatus {
  const { deviceMac, pairingCode } = flow
  const [flowStatus, setFlowStatus] = useState<FlowStatus>("running")
  const onStages = useEffectEvent(flow.onStagesChange)
  const onSuccess = useEffectEvent(flow.onSuccess)

  useEffect(() => {
    const leaving = new AbortController()
    void runRegistration({
      mac: deviceMac,
      pairingCode,
      signal: leaving.signal,
      onStages: (stages) => onStages(stages),
      onStatus: setFlowStatus,
      onSuccess: (deviceId) => onSuccess(deviceId),
    })
    return () => leaving.abort()
  }, [deviceMac, pairingCode])

  return flowStatus
}
