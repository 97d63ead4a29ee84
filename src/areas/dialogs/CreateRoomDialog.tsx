import { format } from "date-fns"
import { type FormEvent, useState } from "react"
import { toast } from "sonner"
import { askUnsaved, useUnsaved } from "@/core/navigation"
import {
  Button,
  Dialog,
  DialogContent,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  Input,
  Label,
  Spinner,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DEFAULT_AREA_ICON } from "@/places/database"
import { DEFAULT_ROOM_DIMENSIONS } from "@/places/layout"
import { AreaDateField, AreaNameField } from "./AreaFields"
import { AreaIconPicker } from "./AreaIconPicker"
import { type CreateRoomFields, type CreateRoomRequest, readCreateRoom } from "./model/createRoom"
import { RoomModePicker } from "./RoomModePicker"

interface CreateRoomDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  onSubmit: (request: CreateRoomRequest) => unknown
  isPending: boolean
  isRoom3dEnabled?: boolean
}

export function CreateRoomDialog({ open, onOpenChange, ...form }: CreateRoomDialogProps) {
  return (
    <Dialog open={open} onOpenChange={(next) => askUnsaved(() => onOpenChange(next))}>
      <DialogContent aria-describedby={undefined} data-testid="create-room-dialog">
        <CreateRoomForm {...form} onCancel={() => onOpenChange(false)} />
      </DialogContent>
    </Dialog>
  )
}

type CreateRoomFormProps = Omit<CreateRoomDialogProps, "open" | "onOpenChange"> & {
  onCancel: () => void
}

/** Lives as long as the dialog is open, so each opening starts afresh. */
function CreateRoomForm({
  onSubmit,
  isPending,
  isRoom3dEnabled = true,
  onCancel,
}: CreateRoomFormProps) {
  const { t } = useTranslation()
  const [fields, setFields] = useState<CreateRoomFields>(() => ({
    name: "",
    startDate: format(new Date(), "yyyy-MM-dd"),
    mode: "2d",
    icon: DEFAULT_AREA_ICON,
    width: String(DEFAULT_ROOM_DIMENSIONS.width),
    height: String(DEFAULT_ROOM_DIMENSIONS.height),
    depth: String(DEFAULT_ROOM_DIMENSIONS.depth),
  }))
  useUnsaved(fields.name.trim() !== "")
  const change = (members: Partial<CreateRoomFields>) => setFields({ ...fields, ...members })
  const submit = (event: FormEvent) => {
    event.preventDefault()
    const request = readCreateRoom(fields)
    if (typeof request === "string") toast.error(t(request))
    else onSubmit(request)
  }

  return (
    <form onSubmit={submit} noValidate className="grid gap-5">
      <DialogHeader>
        <DialogTitle>{t("rooms.create_title", "Crear Área")}</DialogTitle>
      </DialogHeader>
      <AreaNameField
        label={t("rooms.create_name", "Nombre de área")}
        value={fields.name}
        onChange={(name) => change({ name })}
      />
      <RoomModePicker
        value={fields.mode}
        icon={fields.icon}
        isRoom3dEnabled={isRoom3dEnabled}
        onChange={(mode) => change({ mode })}
      />
      {fields.mode === "simple" ? (
        <AreaIconPicker value={fields.icon} onChange={(icon) => change({ icon })} />
      ) : (
        <AreaDateField
          label={t("rooms.create_start_date", "Fecha de inicio")}
          value={fields.startDate}
          onChange={(startDate) => change({ startDate })}
        />
      )}
      {fields.mode === "3d" && isRoom3dEnabled && (
        <fieldset className="grid gap-2">
          <legend className="mb-2 text-sm font-medium">
            {t("rooms.create_dimensions_label", "Medidas (metros)")}
          </legend>
          <div className="grid grid-cols-3 gap-2">
            {(["width", "height", "depth"] as const).map((side) => (
              <Label key={side} className="grid gap-1.5 text-muted-foreground">
                {t(`rooms.create_dimension_${side}`)}
                <Input
                  type="number"
                  inputMode="decimal"
                  step="0.01"
                  min="0"
                  max="100"
                  value={fields[side]}
                  onChange={(event) => change({ [side]: event.target.value })}
                />
              </Label>
            ))}
          </div>
        </fieldset>
      )}
      <DialogFooter>
        <Button type="button" variant="outline" onClick={onCancel}>
          {t("rooms.create_cancel", "Cancelar")}
        </Button>
        <Button type="submit" disabled={isPending}>
          {isPending && <Spinner className="text-current" />}
          {t("rooms.create_submit", "Crear")}
        </Button>
      </DialogFooter>
    </form>
  )
}
