import { useCallback, useState } from "react"
import { toast } from "sonner"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import { useTranslation } from "@/i18n"
import { isValidUUID } from "./model/uuid"
import { useDeviceMutations } from "./useDeviceMutations"

/** The dialogs that the inventory has open, and what they do. */
export function useDeviceInventoryActions() {
  const { t } = useTranslation()
  const [renameDevice, setRenameDevice] = useState<DeviceRecord | null>(null)
  const [renameValue, setRenameValue] = useState("")
  const [deleteConfirmDevice, setDeleteConfirmDevice] = useState<DeviceRecord | null>(null)
  const [dashboardDevice, openDashboard] = useState<DeviceRecord | null>(null)
  const { updateDeviceMutation, deleteMutation } = useDeviceMutations({
    onRenameSuccess: () => setRenameDevice(null),
    onDeleteSuccess: () => setDeleteConfirmDevice(null),
  })

  const openRename = useCallback((device: DeviceRecord) => {
    setRenameDevice(device)
    setRenameValue(device.name ?? "")
  }, [])

  function handleRenameSave(): void {
    if (!renameDevice?.id) return
    const name = renameValue.trim()
    if (name) updateDeviceMutation.mutate({ id: renameDevice.id, name })
    else toast.error(t("inventory.rename_empty", "El nombre no puede estar vacío"))
  }

  /** Fails when nothing was deleted, having said why. */
  async function handleDeleteDevice(): Promise<void> {
    const id = deleteConfirmDevice?.id
    if (isValidUUID(id)) return deleteMutation.mutateAsync(id)
    const reason = id
      ? t("inventory.delete_invalid_id", "ID de dispositivo no válido.")
      : t("inventory.delete_no_id", "No se puede eliminar: ID no disponible.")
    toast.error(reason)
    throw new Error(reason)
  }

  return {
    openRename,
    openDelete: setDeleteConfirmDevice,
    openDashboard,
    dashboardDeviceId: dashboardDevice && deviceKey(dashboardDevice),
    dialogs: {
      rename: {
        device: renameDevice,
        name: renameValue,
        onNameChange: setRenameValue,
        isSaving: updateDeviceMutation.isPending,
        onSave: handleRenameSave,
        onClose: () => setRenameDevice(null),
      },
      removal: {
        device: deleteConfirmDevice,
        isDeleting: deleteMutation.isPending,
        onDelete: handleDeleteDevice,
        onClose: () => setDeleteConfirmDevice(null),
      },
      dashboard: {
        device: dashboardDevice,
        onClose: () => openDashboard(null),
      },
    },
  }
}
