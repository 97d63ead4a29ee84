import { Smartphone } from "lucide-react"
import { useState } from "react"
import { toast } from "sonner"
import { useUnsaved } from "@/core/navigation"
import { isNativeRuntime } from "@/core/platform"
import { useTranslation } from "@/i18n"
import { deviceAccessPointSsid } from "@/provisioning/accessPoint"
import type { CaSource } from "../caSource"
import type { ProvisioningConfig } from "../model/wizardState"
import type { ProvisioningWizard } from "../useProvisioningWizard"
import { NetworkCredentials, NetworkList } from "./NetworkChooser"
import { runUnifiedConfig } from "./runUnifiedConfig"
import { StepButtons } from "./StepButtons"
import { useNetworkForm } from "./useNetworkForm"

interface NetworkStepProps {
  wizard: ProvisioningWizard
  deviceMac: string
  certificates: CaSource
  onConfigured: (config: ProvisioningConfig) => void
}

export function NetworkStep({ wizard, deviceMac, certificates, onConfigured }: NetworkStepProps) {
  const { t } = useTranslation()
  const { ssidPrefix, isScanning, isSubmitting, setScanning, setSubmitting, prevStep } = wizard
  const form = useNetworkForm(setScanning, setSubmitting)
  const [confirming, setConfirming] = useState(false)
  useUnsaved(form.password !== "" && !isSubmitting)
  const isComplete = form.ssidToSend !== "" && form.password !== ""

  async function submit() {
    const signal = form.leaveSignal()
    setSubmitting(true)
    const { ssidToSend: ssid, password } = form
    const result = await runUnifiedConfig({
      deviceMac,
      ssid,
      password,
      ssidPrefix,
      certificates,
      signal,
    })
    if (signal.aborted) return
    if (result.success) onConfigured(result.config)
    else setSubmitting(false)
  }

  if (confirming) {
    return (
      <JoinDeviceNetworkNotice
        ssid={deviceAccessPointSsid(deviceMac, ssidPrefix)}
        isSubmitting={isSubmitting}
        onBack={() => setConfirming(false)}
        onConnect={() => void submit()}
      />
    )
  }
  return (
    <form
      className="space-y-4"
      onSubmit={(event) => {
        event.preventDefault()
        if (!form.showManual) return
        if (!isComplete) toast.error(t("provisioning.wifi_step.error_empty"))
        else if (isNativeRuntime()) setConfirming(true)
        else void submit()
      }}
    >
      <p className="inline-flex max-w-full flex-wrap items-center gap-x-2 rounded-2xl bg-muted px-3 py-1 text-xs text-muted-foreground">
        {t("provisioning.serial.mac_address")}
        <span className="tabular font-semibold">{deviceMac}</span>
      </p>
      {form.showManual ? (
        <>
          <fieldset disabled={isSubmitting} className="min-w-0">
            <NetworkCredentials form={form} />
          </fieldset>
          <StepButtons
            back={{ run: form.showList, disabled: isSubmitting }}
            next={{
              label: t("provisioning.unified_config.continue"),
              disabled: !form.ssid || !form.password,
              busy: isSubmitting && t("provisioning.unified_config.submitting"),
            }}
          />
        </>
      ) : (
        <>
          <NetworkList form={form} isScanning={isScanning} />
          <StepButtons back={{ run: prevStep }} />
        </>
      )}
    </form>
  )
}

interface JoinDeviceNetworkNoticeProps {
  ssid: string
  isSubmitting: boolean
  onBack: () => void
  onConnect: () => void
}

/** The phone's own window comes without an explanation, and cancelling it ends the set-up. */
function JoinDeviceNetworkNotice(props: JoinDeviceNetworkNoticeProps) {
  const { ssid, isSubmitting, onBack, onConnect } = props
  const { t } = useTranslation()
  return (
    <div className="space-y-4">
      <section className="flex gap-3 rounded-xl border border-warn/40 bg-warn/10 p-4">
        <Smartphone className="mt-0.5 size-5 shrink-0 text-warn" aria-hidden="true" />
        <div className="min-w-0">
          <h3 className="font-semibold">{t("provisioning.native_dialog.title")}</h3>
          <p className="mt-1 text-sm break-words">
            {t("provisioning.native_dialog.body", { ssid })}
          </p>
        </div>
      </section>
      <StepButtons
        back={{ run: onBack, disabled: isSubmitting }}
        next={{
          label: t("provisioning.native_dialog.connect_now"),
          run: onConnect,
          busy: isSubmitting && t("provisioning.unified_config.submitting"),
        }}
      />
    </div>
  )
}
