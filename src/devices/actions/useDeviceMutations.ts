import { useQueryClient } from "@tanstack/react-query"
import { toast } from "sonner"
import { deleteDevice, updateDevice } from "@/core/deviceApi"
import { useFailureText } from "@/core/http"
import { useSendOnce } from "@/core/reads"
import { useTranslation } from "@/i18n"
import { forgetDevicePlace } from "@/live/records"

interface DeviceMutationOptions {
  onRenameSuccess?: () => void
  onDeleteSuccess?: () => void
}

export function useDeviceMutations(options: DeviceMutationOptions) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const queryClient = useQueryClient()
  const refresh = (key: string) => queryClient.invalidateQueries({ queryKey: [key] })
  // Also after a failure: a lost answer doesn't tell whether the service acted.
  const onSettled = () => void refresh("devices")

  const updateDeviceMutation = useSendOnce({
    mutationFn: ({ id, name }: { id: string; name: string }) => updateDevice(id, { name }),
    onSettled,
    onSuccess: () => {
      options.onRenameSuccess?.()
      toast.success(t("inventory.rename_success", "Nombre actualizado"))
    },
    onError: (error) => {
      toast.error(
        failureText(error, t("inventory.update_name_error", "No se pudo actualizar el nombre")),
      )
    },
  })
  const deleteMutation = useSendOnce({
    mutationFn: deleteDevice,
    onSettled,
    onSuccess: (_answer, id) => {
      void forgetDevicePlace(id)
      void refresh("rooms")
      options.onDeleteSuccess?.()
      toast.success(t("inventory.delete_success", "Dispositivo eliminado"))
    },
    onError: (error) => {
      toast.error(
        failureText(error, t("inventory.delete_error", "No se pudo eliminar el dispositivo")),
      )
    },
  })
  return { updateDeviceMutation, deleteMutation }
}
