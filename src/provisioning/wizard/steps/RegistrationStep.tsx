import type { MicroStages } from "@/provisioning/registration"
import { ProvisioningStagesView } from "./ProvisioningStagesView"
import { useProvisioningFlow } from "./useProvisioningFlow"

interface RegistrationStepProps {
  deviceMac: string
  pairingCode: string
  stages: Partial<MicroStages>
  onStagesChange: (stages: MicroStages) => void
  onSuccess: (deviceId: string) => void
  onRetry: () => void
}

export function RegistrationStep({ stages, onRetry, ...flow }: RegistrationStepProps) {
  const flowStatus = useProvisioningFlow(flow)
  return <ProvisioningStagesView stages={stages} flowStatus={flowStatus} onRetry={onRetry} />
}
