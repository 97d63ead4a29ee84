import { useCallback, useState } from "react"
import { toast } from "sonner"
import type { CreateRoomRequest } from "@/areas/dialogs"
import { useTranslation } from "@/i18n"

export function useCreateArea(createRoom: (request: CreateRoomRequest) => Promise<unknown>) {
  const { t } = useTranslation()
  const [open, onOpenChange] = useState(false)
  const [isPending, setIsPending] = useState(false)
  const onSubmit = async (request: CreateRoomRequest) => {
    setIsPending(true)
    try {
      await createRoom(request)
      onOpenChange(false)
    } catch {
      // What was typed stays in the dialog.
      toast.error(t("rooms.create_error"))
    } finally {
      setIsPending(false)
    }
  }
  return {
    openDialog: useCallback(() => onOpenChange(true), []),
    dialog: { open, onOpenChange, isPending, onSubmit },
  }
}
