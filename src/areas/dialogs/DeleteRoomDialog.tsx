import { TriangleAlert } from "lucide-react"
import { useState } from "react"
import { ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AreaHasLinkedItemsError } from "./deleteAreaGuarded"

interface DeleteRoomDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  roomName: string
  onConfirm: () => Promise<unknown>
}

export function DeleteRoomDialog({
  open,
  onOpenChange,
  roomName,
  onConfirm,
}: DeleteRoomDialogProps) {
  const { t } = useTranslation()
  const [isLinked, setIsLinked] = useState(false)
  const confirm = async () => {
    try {
      await onConfirm()
    } catch (error) {
      setIsLinked(error instanceof AreaHasLinkedItemsError)
      throw error
    }
  }
  return (
    <ConfirmDialog
      open={open}
      onOpenChange={onOpenChange}
      destructive
      data-testid="delete-room-dialog"
      title={
        <span className="flex items-center gap-2">
          <TriangleAlert aria-hidden className="size-5 text-danger" />
          {t("rooms.delete_title", "Eliminar sala")}
        </span>
      }
      description={`${t("rooms.delete_confirm", { name: roomName })} ${t("rooms.delete_desc")}`}
      cancelLabel={t("rooms.rename_cancel", "Cancelar")}
      confirmLabel={t("rooms.delete_action", "Eliminar")}
      failureText={t(isLinked ? "areas.delete_blocked_linked" : "areas.write_blocked")}
      onConfirm={confirm}
    />
  )
}
