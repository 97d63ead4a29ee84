/*
 * Draws the confirmation dialogs for whatever the controller is waiting to do. No state is kept
 * here: an intent in the controls opens its dialog, confirming calls back into the controller, and
 * closing drops the intent.
 */
import { ConfirmDialog, formatFileSize } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type LocalAiControls, transferSize } from "./useLocalAiController"

/** Asks before a download costs money, replaces a model or deletes one. */
export function LocalAiDialogs({ controls }: { controls: LocalAiControls }) {
  const { t, i18n } = useTranslation()
  // confirmIntent carries a single kind, so "change" and "delete" can't be open together. The
  // mobile data question hangs on an intent of its own.
  const { mobileIntent, confirmIntent, dropIntents } = controls
  // The dialog is rendered even while closed, so its texts need a size when there is no intent;
  // the empty string stands in.
  const size = mobileIntent ? formatFileSize(transferSize(mobileIntent), i18n.language) : ""
  const cancelLabel = t("settings.local_ai.actions.cancel")
  return (
    <>
      <ConfirmDialog
        data-testid="local-ai-mobile-dialog"
        open={mobileIntent !== null}
        onOpenChange={dropIntents}
        title={t("settings.local_ai.mobile.title")}
        description={t("settings.local_ai.mobile.description", { size })}
        cancelLabel={cancelLabel}
        confirmLabel={t("settings.local_ai.mobile.confirm", { size })}
        onConfirm={() => void controls.confirmMobileData()}
      />
      {(["change", "delete"] as const).map((kind) => (
        <ConfirmDialog
          key={kind}
          data-testid={`local-ai-${kind}-dialog`}
          open={confirmIntent?.kind === kind}
          onOpenChange={dropIntents}
          title={t(`settings.local_ai.${kind}.title`)}
          description={t(`settings.local_ai.${kind}.description`)}
          cancelLabel={cancelLabel}
          confirmLabel={t(`settings.local_ai.actions.${kind}`)}
          destructive={kind === "delete"}
          onConfirm={() => void controls.confirm()}
        />
      ))}
    </>
  )
}
