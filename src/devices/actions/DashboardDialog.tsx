import { publicFile } from "@/core/config"
import { type DeviceRecord, dashboardIdOf, deviceKey } from "@/core/deviceApi"
import { askToLeave } from "@/core/navigation"
import { useLayoutMode } from "@/core/platform"
import {
  cn,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogTitle,
  ErrorBoundary,
  keyboardScroll,
} from "@/core/ui"
import { DeviceDashboard } from "@/devices/dashboard"
import { useTranslation } from "@/i18n"
import { useLast } from "./useLast"

export interface DashboardDialogProps {
  device: DeviceRecord | null
  onClose: () => void
}

const LETTER_MARK = publicFile("/operators/velkor/velkor-only-v-logo/v-velkor-logo.png")
const WITH_LETTER_MARK = ["velkor_co2_fan_32a", "velkor_fan_32a"]

const PANEL =
  "top-6 right-[max(1.5rem,calc((100vw-1680px)/2))] bottom-6 left-[max(1.5rem,calc((100vw-1680px)/2))] w-auto rounded-2xl"
const WHOLE_SCREEN =
  "inset-0 w-full border-0 pt-[env(safe-area-inset-top)] pb-[env(safe-area-inset-bottom)] sm:rounded-none"

export function DashboardDialog({ device, onClose }: DashboardDialogProps) {
  const { t } = useTranslation()
  const isDesktop = useLayoutMode() === "desktop"
  const shown = useLast(device)
  const dashboardId = (shown && dashboardIdOf(shown)) ?? ""
  const title = shown?.name || t("dashboard.title")

  return (
    <Dialog open={device !== null} onOpenChange={(open) => !open && askToLeave(onClose)}>
      <DialogContent
        data-viewport={isDesktop ? "desktop" : undefined}
        className={cn(
          "flex max-h-none max-w-none translate-x-0 translate-y-0 flex-col gap-0 overflow-hidden p-0",
          isDesktop ? PANEL : WHOLE_SCREEN,
        )}
      >
        <div className="flex min-h-14 shrink-0 items-center gap-3 border-b px-4 pr-14">
          {WITH_LETTER_MARK.includes(dashboardId.trim().toLowerCase()) && (
            <img src={LETTER_MARK} alt="" className="h-7" />
          )}
          <DialogTitle className="truncate leading-normal">{title}</DialogTitle>
          <DialogDescription className="sr-only">{title}</DialogDescription>
        </div>
        <div ref={keyboardScroll} className="min-h-0 flex-1 overflow-y-auto overscroll-contain">
          {shown && (
            <ErrorBoundary>
              <DeviceDashboard
                deviceId={deviceKey(shown)}
                dashboardId={dashboardId}
                initialData={shown}
              />
            </ErrorBoundary>
          )}
        </div>
      </DialogContent>
    </Dialog>
  )
}
