import type { FormEvent } from "react"
import { askUnsaved } from "@/core/navigation"
import { Button, Dialog, DialogContent, DialogFooter, DialogHeader, DialogTitle } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AreaDateField, AreaNameField } from "./AreaFields"

interface RenameRoomDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  name: string
  onNameChange: (name: string) => void
  startDate: string
  onStartDateChange: (date: string) => void
  onSubmit: (event: FormEvent) => void
}

export function RenameRoomDialog(props: RenameRoomDialogProps) {
  const { t } = useTranslation()
  return (
    <Dialog open={props.open} onOpenChange={(open) => askUnsaved(() => props.onOpenChange(open))}>
      <DialogContent aria-describedby={undefined} data-testid="rename-room-dialog">
        <form onSubmit={props.onSubmit} className="grid gap-5">
          <DialogHeader>
            <DialogTitle>{t("rooms.rename_title", "Renombrar sala")}</DialogTitle>
          </DialogHeader>
          <AreaNameField
            label={t("rooms.rename_label", "Nombre de la sala")}
            value={props.name}
            onChange={props.onNameChange}
          />
          <AreaDateField
            label={t("rooms.rename_start_date", "Fecha de inicio")}
            value={props.startDate}
            onChange={props.onStartDateChange}
          />
          <DialogFooter>
            <Button type="button" variant="outline" onClick={() => props.onOpenChange(false)}>
              {t("rooms.rename_cancel", "Cancelar")}
            </Button>
            <Button type="submit">{t("rooms.rename_submit", "Guardar cambios")}</Button>
          </DialogFooter>
        </form>
      </DialogContent>
    </Dialog>
  )
}
