import { Trash2 } from "lucide-react"
import type { DeviceRecord } from "@/core/deviceApi"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useLast } from "./useLast"

export interface DeleteDialogProps {
  device: DeviceRecord | null
  isDeleting: boolean
  onDelete: () => void
  onClose: () => void
}

export function DeleteDialog({ device, isDeleting, onDelete, onClose }: DeleteDialogProps) {
  const { t } = useTranslation()
  const shown = useLast(device)
  return (
    <Dialog open={device !== null} onOpenChange={(open) => !open && onClose()}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle className="flex items-center gap-2 text-destructive">
            <Trash2 aria-hidden="true" className="size-5" />
            {t("inventory.delete_confirm_title", "Eliminar dispositivo")}
          </DialogTitle>
          <DialogDescription className="sr-only">
            {t("inventory.delete_confirm_sr_only", "Confirm deletion dialog")}
          </DialogDescription>
        </DialogHeader>
        <p className="text-sm break-words">
          {t(
            "inventory.delete_confirm_message",
            '¿Eliminar "{{name}}"?: Esta acción no se puede deshacer.',
            { name: shown?.name ?? "" },
          )}
        </p>
        <DialogFooter>
          <Button variant="outline" onClick={onClose}>
            {t("settings.cancel")}
          </Button>
          <Button variant="destructive" disabled={isDeleting} onClick={onDelete}>
            {isDeleting
              ? t("inventory.deleting", "Eliminando…")
              : t("inventory.delete_device", "Eliminar")}
          </Button>
        </DialogFooter>
      </DialogContent>
    </Dialog>
  )
}
