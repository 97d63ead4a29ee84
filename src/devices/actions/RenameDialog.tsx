import { useId } from "react"
import type { DeviceRecord } from "@/core/deviceApi"
import { useUnsaved } from "@/core/navigation"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  Input,
  Label,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useLast } from "./useLast"

export interface RenameDialogProps {
  device: DeviceRecord | null
  name: string
  onNameChange: (name: string) => void
  isSaving: boolean
  onSave: () => void
  onClose: () => void
}

export function RenameDialog(props: RenameDialogProps) {
  const { device, isSaving, onClose } = props
  const { t } = useTranslation()
  const id = useId()
  const canRename = Boolean(useLast(device)?.id)
  const askToClose = useUnsaved(device !== null && props.name !== device.name)
  const title = t("inventory.rename_device_title", "Cambiar nombre dispositivo")
  return (
    <Dialog open={device !== null} onOpenChange={(open) => !open && askToClose(onClose)}>
      <DialogContent>
        <DialogHeader>
          <DialogTitle>{title}</DialogTitle>
          <DialogDescription className="sr-only">{title}</DialogDescription>
        </DialogHeader>
        <form
          className="grid gap-5"
          onSubmit={(event) => {
            event.preventDefault()
            if (!isSaving) props.onSave()
          }}
        >
          <div className="grid gap-2">
            <Label htmlFor={id}>{t("inventory.table_name")}</Label>
            <Input
              id={id}
              value={props.name}
              disabled={!canRename}
              placeholder={t("inventory.device_name_placeholder", "Nombre del dispositivo")}
              onChange={(event) => props.onNameChange(event.target.value)}
            />
          </div>
          <DialogFooter>
            <Button type="button" variant="outline" onClick={onClose}>
              {t("settings.cancel")}
            </Button>
            <Button type="submit" disabled={isSaving || !canRename}>
              {isSaving ? t("inventory.saving", "Guardando…") : t("inventory.assign_submit")}
            </Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
