import { Trash2 } from "lucide-react"
import type { DeviceRecord } from "@/core/deviceApi"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useLast } from "./useLast"

export interface DeleteDialogProps {
  device: DeviceRecord | null
  isDeleting: boolean
  onDelete: () => Promise<void>
  onClose: () => void
}

export function DeleteDialog({ device, isDeleting, onDelete, onClose }: DeleteDialogProps) {
  const { t } = useTranslation()
  const shown = useLast(device)
  return (
    <ConfirmDialog
      destructive
      open={device !== null}
      onOpenChange={(open) => !open && onClose()}
      title={
        <span className="flex items-center gap-2 text-destructive">
          <Trash2 aria-hidden="true" className="size-5" />
          {t("inventory.delete_confirm_title", "Eliminar dispositivo")}
        </span>
      }
      description={
        <span className="sr-only">
          {t("inventory.delete_confirm_sr_only", "Confirm deletion dialog")}
        </span>
      }
      cancelLabel={t("settings.cancel")}
      confirmLabel={
        isDeleting
          ? t("inventory.deleting", "Eliminando…")
          : t("inventory.delete_device", "Eliminar")
      }
      failureText={null}
      onConfirm={onDelete}
    >
      <p className="text-sm break-words">
        {t(
          "inventory.delete_confirm_message",
          '¿Eliminar "{{name}}"?: Esta acción no se puede deshacer.',
          { name: shown?.name ?? "" },
        )}
      </p>
    </ConfirmDialog>
  )
}
