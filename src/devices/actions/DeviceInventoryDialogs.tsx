import { DashboardDialog, type DashboardDialogProps } from "./DashboardDialog"
import { DeleteDialog, type DeleteDialogProps } from "./DeleteDialog"
import { RenameDialog, type RenameDialogProps } from "./RenameDialog"

interface DeviceInventoryDialogsProps {
  rename: RenameDialogProps
  removal: DeleteDialogProps
  dashboard: DashboardDialogProps
}

export function DeviceInventoryDialogs({
  rename,
  removal,
  dashboard,
}: DeviceInventoryDialogsProps) {
  return (
    <>
      <RenameDialog {...rename} />
      <DeleteDialog {...removal} />
      <DashboardDialog {...dashboard} />
    </>
  )
}
