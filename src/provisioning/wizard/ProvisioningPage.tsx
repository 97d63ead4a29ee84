import { useMutation, useQueryClient } from "@tanstack/react-query"
import { startTransition, useEffect, useState } from "react"
import { useNavigate } from "react-router"
import { toast } from "sonner"
import { logger } from "@/core/log"
import { routeForTab } from "@/core/navigation"
import { useTranslation } from "@/i18n"
import { findProvisionableModel } from "@/provisioning/accessPoint"
import { assignDashboard, wait } from "@/provisioning/registration"
import { keepBootstrapCa } from "./caSource"
import { ProvisioningErrorHelpDialog } from "./guide/ProvisioningHelp"
import { ProvisioningLayout } from "./guide/ProvisioningLayout"
import { useErrorHelp } from "./guide/useErrorHelp"
import type { ProvisioningConfig } from "./model/wizardState"
import { DeviceAccessPointStep } from "./steps/DeviceAccessPointStep"
import { DeviceModelPicker } from "./steps/DeviceModelPicker"
import { InternetRequiredStep } from "./steps/InternetRequiredStep"
import { LeaveQuestion } from "./steps/LeaveQuestion"
import { NetworkStep } from "./steps/NetworkStep"
import { RegistrationStep } from "./steps/RegistrationStep"
import { useLeaveSignal } from "./useLeaveSignal"
import { type ProvisioningWizard, useProvisioningWizard } from "./useProvisioningWizard"

export function ProvisioningPage() {
  const { t } = useTranslation()
  const wizard = useProvisioningWizard()
  const { step, microStages, stepError } = wizard
  // The stages of a failed run stay known after it has been left.
  const stageFailed =
    step === 5 && Object.values(microStages).some(({ status }) => status === "error")
  const errorHelp = useErrorHelp(stepError || stageFailed)

  // Each step begins at its top, wherever the last one was scrolled to.
  // biome-ignore lint/correctness/useExhaustiveDependencies: runs for each step.
  useEffect(() => {
    document.querySelector("main")?.scrollTo({ top: 0 })
  }, [step])

  return (
    <ProvisioningLayout
      title={t("provisioning.title")}
      currentStep={step}
      microStages={step === 5 ? microStages : undefined}
      isChecking={wizard.isChecking}
      isScanning={wizard.isScanning}
      isSubmitting={wizard.isSubmitting}
      hasError={stepError}
    >
      <WizardStep wizard={wizard} />
      <LeaveQuestion
        // One for all steps: the set-up goes on while it asks.
        isRunning={wizard.isSubmitting}
        isClaimed={microStages.claim?.status === "success"}
      />
      <ProvisioningErrorHelpDialog
        open={errorHelp.open}
        canRepeat={stageFailed}
        onClose={errorHelp.close}
      />
    </ProvisioningLayout>
  )
}

function WizardStep({ wizard }: { wizard: ProvisioningWizard }) {
  const { t } = useTranslation()
  const [certificates] = useState(keepBootstrapCa)
  const keepModel = useKeepModel(wizard)
  const finish = useFinish(wizard)
  const { step, deviceMac, config, setStep } = wizard

  function pickModel(modelId: string) {
    if (!findProvisionableModel(modelId)) {
      toast.error(t("provisioning.error_device_unauthorized"))
      return
    }
    wizard.setModel(modelId)
    wizard.nextStep()
  }
  function reached(mac: string | undefined) {
    if (mac) {
      wizard.setMac(mac)
      wizard.nextStep()
    } else {
      wizard.setError(true)
      toast.error(t("provisioning.error_no_mac"))
    }
  }
  function configured(result: ProvisioningConfig) {
    wizard.setConfig(result)
    setStep(result.networkBound ? 5 : 4)
  }

  // The phone has left the controller's network, and the network step would search in vain.
  function joinAgain() {
    wizard.setSubmitting(false)
    setStep(2)
  }

  function chooseAgain() {
    wizard.setError(false)
    wizard.prevStep()
  }

  if (step === 1) return <DeviceModelPicker onPick={pickModel} />
  if (step === 2) {
    return (
      <DeviceAccessPointStep
        ssidPrefix={wizard.ssidPrefix}
        isChecking={wizard.isChecking}
        setChecking={wizard.setChecking}
        setError={wizard.setError}
        onReached={reached}
        onBack={chooseAgain}
      />
    )
  }
  if (!deviceMac) return null
  if (step === 3) {
    return (
      <NetworkStep
        wizard={wizard}
        deviceMac={deviceMac}
        certificates={certificates}
        onConfigured={configured}
      />
    )
  }
  if (!config) return null
  if (step === 4) {
    return <InternetRequiredStep onContinue={() => setStep(5)} onBack={joinAgain} />
  }
  return (
    <RegistrationStep
      deviceMac={deviceMac}
      pairingCode={config.pairingCode}
      stages={wizard.microStages}
      onStagesChange={wizard.setMicroStages}
      setSubmitting={wizard.setSubmitting}
      onClaimed={() => keepModel(deviceMac)}
      onSuccess={(deviceId) => {
        // Once more: the first time may have been too early for the service.
        keepModel(deviceMac)
        void finish(deviceId)
      }}
      onSetUpAgain={joinAgain}
    />
  )
}

/** Only the set-up knows the model: the controller itself doesn't tell it. */
function useKeepModel({ selectedModel }: ProvisioningWizard) {
  const cache = useQueryClient()
  // A mutation is tried again, also for a user who has left.
  const { mutate } = useMutation({
    mutationFn: (mac: string) => assignDashboard(mac, selectedModel.dashboardId),
    onError: (error) =>
      logger.warn("[Provisioning] no se pudo asignar dashboard por modelo", error),
    onSettled: () => void cache.invalidateQueries({ queryKey: ["devices"] }),
  })
  return mutate
}

const SHOW_SUCCESS_MS = 2000

function useFinish({ reset }: ProvisioningWizard) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const leaveSignal = useLeaveSignal()

  return async (newDeviceId: string) => {
    const signal = leaveSignal()
    toast.success(t("provisioning.toasts.config_success"))
    await wait(SHOW_SUCCESS_MS, signal)
    if (signal.aborted) return
    navigate(routeForTab("devices"), { state: { newDeviceId } })
    // Together with the move: at once it would flash the first step while the list appears.
    startTransition(reset)
  }
}
