/*
 * Shows how saving stands as a short line of text, with a look for each status. The box around it
 * is drawn in every state and has a fixed height, so what stands near it doesn't move. Its status
 * role lets a screen reader tell the changes.
 */
import { Check, CircleAlert } from "lucide-react"
import type { AutoSaveStatus as SaveStatus } from "@/controller/setpoint"
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

/**
 * "pending" is no state of the save itself: TabTemplate passes it while the save is idle and the
 * form holds edits.
 */
export type DisplayedStatus = SaveStatus | "pending"

export function AutoSaveStatus({ status }: { status: DisplayedStatus }) {
  return (
    <div
      data-testid="autosave-status"
      data-status={status}
      role="status"
      className="flex h-6 items-center justify-center gap-2 text-sm"
    >
      <StatusText status={status} />
    </div>
  )
}

function StatusText({ status }: { status: DisplayedStatus }) {
  const { t } = useTranslation()
  switch (status) {
    // Only the text goes; the box keeps its place.
    case "idle":
      return null
    case "pending":
      return (
        <>
          <span aria-hidden="true" className="size-2 rounded-full bg-warn" />
          {t("velkor_fan.unsaved_changes", "Unsaved changes")}
        </>
      )
    case "saving":
      return (
        <>
          <Spinner className="size-4 text-muted-foreground" />
          {t("velkor_fan.saving", "Saving…")}
        </>
      )
    case "saved":
      return (
        <span className="flex items-center gap-2 text-leaf">
          <Check aria-hidden="true" className="size-4" />
          {t("velkor_fan.saved", "Saved")}
        </span>
      )
    case "error":
      return (
        <span className="flex items-center gap-2 text-danger">
          <CircleAlert aria-hidden="true" className="size-4" />
          {t("velkor_fan.save_failed", "Save failed")}
        </span>
      )
  }
}
