import { useFwOtaEventsStore } from "@/controller/commands"
import { cn, Dialog, DialogContent, DialogHeader, DialogTitle } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { FIRMWARE_COMPONENTS } from "./firmwareParts"
import { type FirmwareComponents, firmwareProgress } from "./model/firmware"

interface FirmwareProgressDialogProps {
  open: boolean
  onClose(): void
  components: FirmwareComponents
}

export function FirmwareProgressDialog(props: FirmwareProgressDialogProps) {
  const { open, onClose, components } = props
  const { t } = useTranslation()
  const events = useFwOtaEventsStore((state) => state.events)
  return (
    <Dialog open={open} onOpenChange={(next) => !next && onClose()}>
      <DialogContent data-testid="fw-progress-modal" aria-describedby={undefined}>
        <DialogHeader>
          <DialogTitle>
            {t("velkor_fan.general.fw_updating_title", "Updating firmware…")}
          </DialogTitle>
        </DialogHeader>
        <ul className="space-y-4">
          {FIRMWARE_COMPONENTS.map(({ key, label, Icon }) => {
            const isOffered = components[key]?.update_available ?? false
            const { pct, failed } = firmwareProgress(isOffered, events[key])
            const name = t(...label)
            return (
              <li key={key} data-testid={`fw-progress-${key}`} className="space-y-1.5">
                <div className="flex items-center gap-2 text-sm font-medium">
                  <Icon aria-hidden="true" className="size-4 text-muted-foreground" />
                  {name}
                  <span className={cn("tabular ml-auto", failed && "text-danger")}>
                    {failed
                      ? t("velkor_fan.general.fw_failed_short", "Failed")
                      : `${Math.round(pct)}%`}
                  </span>
                </div>
                <div
                  data-testid={`fw-bar-${key}`}
                  data-failed={failed}
                  role="progressbar"
                  aria-label={name}
                  aria-valuenow={Math.round(pct)}
                  className={cn(
                    "h-2 overflow-hidden rounded-full",
                    failed ? "bg-danger/30" : "bg-muted",
                  )}
                >
                  <div
                    className="h-full rounded-full bg-primary transition-[width] duration-500 ease-calm"
                    style={{ width: `${pct}%` }}
                  />
                </div>
              </li>
            )
          })}
        </ul>
      </DialogContent>
    </Dialog>
  )
}
