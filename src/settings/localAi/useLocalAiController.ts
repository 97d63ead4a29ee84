import { useEffect, useState } from "react"
import { toast } from "sonner"
import { useLocalModelStore } from "@/assistant/onDevice/models"
import {
  LOCAL_MODEL_VARIANTS,
  type LocalModelVariantId,
  preflightUnavailableCompatibility,
} from "@/assistant/onDevice/variants"
import {
  evaluateLocalAiPolicy,
  makeAiRequestId,
  withAiWorkLease,
} from "@/assistant/onDevice/workLease"
import { useOperatorConfigStore } from "@/core/operatorConfig"
import { isNativeRuntime, Network } from "@/core/platform"
import { tKey, useTranslation } from "@/i18n"
import { mayChangeModels } from "./activation"

export interface ModelTransferRequest {
  variant: LocalModelVariantId
  /** Goes on with a download that was interrupted. */
  resume: boolean
}

export type ConfirmIntent =
  | { kind: "change"; transfer: ModelTransferRequest }
  | { kind: "delete"; variant: LocalModelVariantId }

const LOADING_OWNER = "local-ai-settings-load"
const CATALOG_FAILURES: readonly unknown[] = [
  "CONFIG_UNAVAILABLE",
  "MANIFEST_UNAVAILABLE",
  "MANIFEST_REPLAY",
]
const RESUMABLE_FAILURES: readonly unknown[] = ["NETWORK_UNAVAILABLE", "DOWNLOAD_FAILED"]

const PREFLIGHT_PENDING = preflightUnavailableCompatibility("PREFLIGHT_UNAVAILABLE")

export const compatibilityFor = (variant: LocalModelVariantId) =>
  useLocalModelStore.getState().compatibility?.get(variant)?.compatibility ?? PREFLIGHT_PENDING

/** What the buttons of the models do, and what must be asked before. */
export function useLocalAiController(identityKey: string | null) {
  const tellRefusal = useRefusalNotice()
  const [loadingVariant, setLoadingVariant] = useState<LocalModelVariantId | null>(null)
  const [loadErrorVariant, setLoadErrorVariant] = useState<LocalModelVariantId | null>(null)
  const [mobileIntent, setMobileIntent] = useState<ModelTransferRequest | null>(null)
  const [confirmIntent, setConfirmIntent] = useState<ConfirmIntent | null>(null)

  useEffect(() => {
    if (isNativeRuntime()) void useLocalModelStore.getState().initialize()
  }, [])

  async function runTransfer({ variant, resume }: ModelTransferRequest, allowMobileData: boolean) {
    if (!mayChangeModels(identityKey)) return
    setLoadErrorVariant(null)
    const models = useLocalModelStore.getState()
    await (resume ? models.resume : models.start)(variant, allowMobileData)
    tellRefusal()
  }

  async function checkNetworkThenRun(transfer: ModelTransferRequest) {
    const network = await Network.getStatus().catch(() => null)
    if (network?.connectionType === "cellular") setMobileIntent(transfer)
    else await runTransfer(transfer, false)
  }

  async function requestTransfer(transfer: ModelTransferRequest) {
    if (!mayChangeModels(identityKey)) return
    const { installed, active } = useLocalModelStore.getState().status
    const replaces = installed && installed.variant !== transfer.variant
    // Whoever goes on with a change has agreed to it already.
    if (replaces && active?.variant !== transfer.variant) {
      setConfirmIntent({ kind: "change", transfer })
    } else {
      await checkNetworkThenRun(transfer)
    }
  }

  async function loadVariant(variant: LocalModelVariantId) {
    if (!mayChangeModels(identityKey)) return
    setLoadingVariant(variant)
    setLoadErrorVariant(null)
    const requestId = makeAiRequestId(LOADING_OWNER)
    const policy = evaluateLocalAiPolicy({
      tenantFeatures: useOperatorConfigStore.getState().features,
      userEnabled: true,
      deviceCompatibility: compatibilityFor(variant).state,
    })
    try {
      const { load } = useLocalModelStore.getState()
      const lease = { type: "chat", owner: LOADING_OWNER, requestId }
      const answer = await withAiWorkLease(lease, policy, () => load(variant))
      if (!answer.ok && answer.code === "BUSY") {
        tellRefusal({ code: "AI_BUSY", activeType: answer.activeType })
      }
    } catch {
      setLoadErrorVariant(variant)
    } finally {
      setLoadingVariant(null)
    }
  }

  async function retryVariant(variant: LocalModelVariantId) {
    const { failure, status, catalog, refreshManifest } = useLocalModelStore.getState()
    const code = failure?.code ?? status.errorCode
    if (loadErrorVariant === variant) await loadVariant(variant)
    else if (!catalog || CATALOG_FAILURES.includes(code)) await refreshManifest(variant)
    else if (code === "DELETE_FAILED") setConfirmIntent({ kind: "delete", variant })
    else {
      const resume = RESUMABLE_FAILURES.includes(code) || status.active?.variant === variant
      if (code === "MOBILE_CONFIRMATION_REQUIRED") setMobileIntent({ variant, resume })
      else await requestTransfer({ variant, resume })
    }
  }

  async function confirmMobileData() {
    const transfer = mobileIntent
    setMobileIntent(null)
    if (transfer) await runTransfer(transfer, true)
  }

  async function confirm() {
    const intent = confirmIntent
    setConfirmIntent(null)
    if (intent?.kind === "change") await checkNetworkThenRun(intent.transfer)
    if (intent?.kind === "delete") {
      await useLocalModelStore.getState().remove(intent.variant)
      tellRefusal()
    }
  }

  return {
    loadingVariant,
    loadErrorVariant,
    mobileIntent,
    confirmIntent,
    dropIntents() {
      setMobileIntent(null)
      setConfirmIntent(null)
    },
    askToDelete: (variant: LocalModelVariantId) => setConfirmIntent({ kind: "delete", variant }),
    confirmMobileData,
    confirm,
    requestTransfer,
    loadVariant,
    retryVariant,
  }
}

export type LocalAiControls = ReturnType<typeof useLocalAiController>

/** How much a download would take: the rest is as good as the whole, which the phone may need again. */
export function transferSize({ variant }: ModelTransferRequest): number {
  const { status, catalog } = useLocalModelStore.getState()
  const listed = catalog?.variants.find((entry) => entry.variant === variant)?.sizeBytes
  const running = status.active?.variant === variant ? status.active.totalBytes : undefined
  return Number(running ?? listed ?? LOCAL_MODEL_VARIANTS[variant].downloadBytes)
}

/** Says why a button had no effect: the assistant was at work. */
function useRefusalNotice() {
  const { t } = useTranslation()
  return (block = useLocalModelStore.getState().block) => {
    if (block?.code === "AI_BUSY") {
      const type = t(tKey(`settings.local_ai.work_types.${block.activeType}`))
      toast.info(t("settings.local_ai.busy", { type }))
    } else if (block) toast.info(t("settings.local_ai.errors.BUSY"))
  }
}
