import { useQuery } from "@tanstack/react-query"
import { CalendarClock } from "lucide-react"
import { Button, Dialog, DialogTitle, DialogTrigger, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DeviceScheduledActionsList } from "./ScheduledActionsList"
import { scheduledActionQueries } from "./scheduledActionQueries"

export function DeviceScheduledActionsButton({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const { data } = useQuery(scheduledActionQueries.pending)
  const count = data?.filter((action) => action.device_id === deviceId).length ?? 0
  const title = t("schedule_ai.title")

  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button
          variant="ghost"
          size="icon"
          className="relative"
          data-testid={`schedule-ai-icon-${deviceId}`}
          aria-label={count > 0 ? `${title}: ${count}` : title}
        >
          <CalendarClock />
          {count > 0 && (
            <span
              data-testid={`schedule-ai-badge-${deviceId}`}
              className="tabular absolute top-1 right-0.5 flex h-4 min-w-4 items-center justify-center rounded-full bg-destructive px-1 text-[10px] font-semibold text-destructive-foreground"
            >
              {count}
            </span>
          )}
        </Button>
      </DialogTrigger>
      <SheetContent side="right" aria-describedby={undefined}>
        <DialogTitle className="flex items-center gap-2 pr-8">
          <CalendarClock aria-hidden="true" className="size-5" />
          {title}
        </DialogTitle>
        <DeviceScheduledActionsList deviceId={deviceId} />
      </SheetContent>
    </Dialog>
  )
}
