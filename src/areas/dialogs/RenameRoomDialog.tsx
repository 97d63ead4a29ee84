import { type FormEvent, useId } from "react"
import {
  Button,
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  Input,
  Label,
} from "@/core/ui"
import { useTranslation } from "@/i18n"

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
  const id = useId()
  return (
    <Dialog open={props.open} onOpenChange={props.onOpenChange}>
      <DialogContent aria-describedby={undefined} data-testid="rename-room-dialog">
        <form onSubmit={props.onSubmit} className="grid gap-5">
          <DialogHeader>
            <DialogTitle>{t("rooms.rename_title", "Renombrar sala")}</DialogTitle>
          </DialogHeader>
          <div className="grid gap-2">
            <Label htmlFor={`${id}-name`}>{t("rooms.rename_label", "Nombre de la sala")}</Label>
            <Input
              id={`${id}-name`}
              autoFocus
              autoComplete="off"
              value={props.name}
              placeholder={t("rooms.rename_placeholder", "Ej. Sala Norte")}
              onChange={(event) => props.onNameChange(event.target.value)}
            />
          </div>
          <div className="grid gap-2">
            <Label htmlFor={`${id}-date`}>{t("rooms.rename_start_date", "Fecha de inicio")}</Label>
            <Input
              id={`${id}-date`}
              type="date"
              value={props.startDate}
              onChange={(event) => props.onStartDateChange(event.target.value)}
            />
          </div>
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
