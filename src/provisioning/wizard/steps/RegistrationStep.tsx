import { getProvisionStatus, type MicroStages } from "@/provisioning/registration"
import { ProvisioningStagesView } from "./ProvisioningStagesView"
import { useProvisioningFlow } from "./useProvisioningFlow"

interface RegistrationStepProps {
  deviceMac: string
  pairingCode: string
  stages: Partial<MicroStages>
  onStagesChange: (stages: MicroStages) => void
  setSubmitting: (isSubmitting: boolean) => void
  onClaimed: () => void
  onSuccess: (deviceId: string) => void
  onSetUpAgain: () => void
}

export function RegistrationStep({ stages, onSetUpAgain, ...flow }: RegistrationStepProps) {
  const { flowStatus, runAgain } = useProvisioningFlow(flow)
  const isLost = flowStatus === "lost"

  /** A slow controller may have registered since: it has left its own network then. */
  async function retry() {
    const isThere = !isLost || (await getProvisionStatus(flow.pairingCode)).provisioned
    if (isThere) runAgain()
    else onSetUpAgain()
  }
  return (
    <ProvisioningStagesView
      stages={stages}
      flowStatus={isLost ? "error" : flowStatus}
      onRetry={retry}
    />
  )
}
