/*
 * Turns the shared model, lease and preference stores into one card per known variant. For each
 * variant it works out the download view, the engine state and any other work in the way, and
 * variantUiState reduces these to the single state the card shows. Actions go back to the
 * controller, except pause and cancel, which go straight to the model store. Below the cards it
 * reports the space freed by the last deletion.
 */
import { useLocalModelStore } from "@/assistant/onDevice/models"
import {
  LOCAL_MODEL_VARIANT_IDS,
  type LocalModelVariantId,
  selectedVariantOf,
} from "@/assistant/onDevice/variants"
import { useAiWorkLeaseStore } from "@/assistant/onDevice/workLease"
import { usePreferencesStore } from "@/core/preferences"
import { formatFileSize } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { LocalModelVariantCard } from "./LocalModelVariantCard"
import { variantUiState, viewOfVariant } from "./model/modelView"
import { compatibilityFor, type LocalAiControls } from "./useLocalAiController"

interface LocalModelVariantListProps {
  controls: LocalAiControls
  tenantAllowed: boolean
  effectiveEnabled: boolean
}

export function LocalModelVariantList(props: LocalModelVariantListProps) {
  const { controls, tenantAllowed, effectiveEnabled } = props
  const { t, i18n } = useTranslation()
  const models = useLocalModelStore()
  const { active, maintenance } = useAiWorkLeaseStore()
  const selected = usePreferencesStore((state) => selectedVariantOf(state.localAiSelectedVariant))
  const { status, failure, lastDeletion, loaded } = models
  // Only a deletion whose result was within tolerance is announced. No deletion, or one outside
  // tolerance, gives 0 and hides the message.
  const freedBytes = lastDeletion?.withinTolerance === true ? Number(lastDeletion.freedBytes) : 0

  // The order matters when several apply: a load in progress hides an earlier load error, and an
  // error hides that the model is loaded.
  function engineStateOf(variant: LocalModelVariantId) {
    if (controls.loadingVariant === variant) return "loading"
    if (controls.loadErrorVariant === variant) return "error"
    return loaded === variant ? "ready" : "unloaded"
  }
  // Names the work that makes a variant busy, or null. While "equilibrada" downloads and no lease
  // is active, it gets null itself and "ligera" gets "model_maintenance".
  function otherWork(variant: LocalModelVariantId) {
    // A model's own load must not make it look busy with something else, so this comes before the
    // lease is looked at.
    if (controls.loadingVariant === variant) return null
    // Comes before the transfer check, so work under a lease is reported even for the model being
    // transferred.
    if (active) return active.type
    if (status.active?.variant === variant) return null
    // After a restart of the app only the phone knows of a download.
    return maintenance || status.active ? "model_maintenance" : null
  }

  return (
    <div className="flex flex-col gap-4">
      {LOCAL_MODEL_VARIANT_IDS.map((variant) => {
        // Status, failure and selection are shared by all models; this picks out what concerns the
        // one variant.
        const view = viewOfVariant({ status, failure, selected }, variant)
        // Also decides the error code below: a failed load shows "INSTALL_FAILED", even if a
        // download failure is stored as well.
        const engineState = engineStateOf(variant)
        // The state is used for uiState at once, but the card gets null until the store is
        // initialized, and so shows a spinner and no badge instead of an early verdict.
        const compatibility = compatibilityFor(variant)
        return (
          <LocalModelVariantCard
            key={variant}
            variant={variant}
            view={view}
            compatibility={models.initialized ? compatibility : null}
            uiState={variantUiState({
              tenantAllowed,
              userEnabled: effectiveEnabled,
              compatibility: compatibility.state,
              downloadState: view.state,
              engineState,
              activeWorkType: otherWork(variant),
            })}
            catalogEntry={models.catalog?.variants.find((entry) => entry.variant === variant)}
            errorCode={
              engineState === "error"
                ? "INSTALL_FAILED"
                : (failure?.code ?? status.errorCode ?? "DOWNLOAD_FAILED")
            }
            isTransferring={status.active?.variant === variant}
            replacesOther={status.installed !== null && status.installed.variant !== variant}
            onDownload={() => controls.requestTransfer({ variant, resume: false })}
            onPause={models.pause}
            onResume={() => controls.requestTransfer({ variant, resume: true })}
            onCancel={models.cancel}
            onRetry={() => controls.retryVariant(variant)}
            onDelete={() => controls.askToDelete(variant)}
            onLoad={() => controls.loadVariant(variant)}
          />
        )
      })}
      {freedBytes > 0 && (
        <p role="status" data-testid="local-ai-space-freed" className="px-1 text-sm text-leaf">
          {t("settings.local_ai.space_freed", { size: formatFileSize(freedBytes, i18n.language) })}
        </p>
      )}
    </div>
  )
}
