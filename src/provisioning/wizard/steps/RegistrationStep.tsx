import type { MicroStages } from "@/provisioning/registration"
import { ProvisioningStagesView } from "./ProvisioningStagesView"
import { useProvisioningFlow } from "./useProvisioningFlow"

interface RegistrationStepProps {
  deviceMac: string
  pairingCode: string
  stages: Partial<MicroStages>
  onStagesChange: (stages: MicroStages) => void
  onLost: () => void
  onClaimed: () => void
  onSuccess: (deviceId: string) => void
  onSetUpAgain: () => void
}

export function RegistrationStep({ stages, onSetUpAgain, ...flow }: RegistrationStepProps) {
  const { flowStatus, runAgain } = useProvisioningFlow(flow)
  const isLost = flowStatus === "lost"
  return (
    <ProvisioningStagesView
      stages={stages}
      flowStatus={isLost ? "error" : flowStatus}
      onRetry={isLost ? onSetUpAgain : runAgain}
    />
  )
}
