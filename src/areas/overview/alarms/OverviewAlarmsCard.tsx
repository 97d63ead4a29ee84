import { Bell, ChevronRight } from "lucide-react"
import { memo, useState } from "react"
import { type DeviceRecord, deviceKey } from "@/core/deviceApi"
import {
  cn,
  Dialog,
  DialogDescription,
  DialogHeader,
  DialogTitle,
  Notice,
  SheetContent,
  Spinner,
} from "@/core/ui"
import { DeviceAlarmsSheet, hasAlarmConfig } from "@/devices/alarms"
import { alarmTitle } from "@/devices/triggers"
import { useTranslation } from "@/i18n"
import { type AlarmOfDevice, useAllAlarms } from "./useAllAlarms"

interface OverviewAlarmsCardProps {
  devices: readonly DeviceRecord[]
  isLoading: boolean
  isError: boolean
  onReloadDevices: () => void
}

export const OverviewAlarmsCard = memo(function OverviewAlarmsCard(props: OverviewAlarmsCardProps) {
  const { t } = useTranslation()
  const reads = useAllAlarms(props.devices)
  const [open, setOpen] = useState(false)
  const [chosen, setChosen] = useState<DeviceRecord | null>(null)
  const isLoading = props.isLoading || reads.isLoading
  const isError = props.isError || reads.isError
  const { total, alarms } = reads
  const status = isError
    ? t("alarms.load_error")
    : isLoading
      ? t("alarms.loading_alarms")
      : total > 0
        ? `${total} · ${t("alarms.tab_active")}`
        : t("alarms.empty_title")

  const isUnknown = isError || isLoading
  const bellColor = total > 0 ? "text-danger" : isUnknown ? "text-muted-foreground" : "text-leaf"

  function retry() {
    props.onReloadDevices()
    reads.retry()
  }

  return (
    <>
      <button
        type="button"
        data-testid="ov2-alarms-card"
        onClick={() => setOpen(true)}
        className={cn(
          "flex min-h-14 w-full flex-wrap items-center gap-x-3 rounded-2xl border bg-card px-4 py-2 text-left transition-colors hover:bg-accent",
          total > 0 && "border-danger/50",
        )}
      >
        <Bell aria-hidden className={cn("size-5 shrink-0", bellColor)} />
        <span className="font-semibold">
          {t("alarms.title")}
          <span className="sr-only">: </span>
        </span>
        <span className="ml-auto flex min-w-0 items-center gap-3">
          <span
            data-testid="ov2-alarms-status"
            className={cn(
              "tabular truncate text-sm",
              total > 0 ? "font-semibold text-danger" : "text-muted-foreground",
            )}
          >
            {status}
          </span>
          <ChevronRight aria-hidden className="size-4 shrink-0 text-muted-foreground" />
        </span>
      </button>
      <Dialog open={open} onOpenChange={setOpen}>
        <SheetContent className="max-h-[80dvh]">
          <DialogHeader className="pr-8 text-left">
            <DialogTitle>{t("alarms.title")}</DialogTitle>
            <DialogDescription>{t("alarms.subtitle")}</DialogDescription>
          </DialogHeader>
          {isLoading && (
            <p className="flex items-center gap-3 py-4 text-sm text-muted-foreground">
              <Spinner />
              {t("alarms.loading_alarms")}
            </p>
          )}
          {isError && (
            <Notice role="alert" action={{ label: t("alarms.retry"), run: retry }}>
              {t("alarms.load_error")}
            </Notice>
          )}
          {!isLoading && !isError && alarms.length === 0 && (
            <p data-testid="ov2-alarms-empty" className="py-8 text-center text-muted-foreground">
              {t("alarms.empty_title")}
            </p>
          )}
          <ul className="divide-y">
            {alarms.map((entry) => (
              <AlarmRow
                key={`${deviceKey(entry.device)}:${entry.alarm.id}`}
                entry={entry}
                onOpen={() => {
                  setOpen(false)
                  setChosen(entry.device)
                }}
              />
            ))}
          </ul>
        </SheetContent>
      </Dialog>
      <DeviceAlarmsSheet
        deviceId={chosen?.id}
        deviceName={chosen?.name}
        open={chosen !== null}
        onOpenChange={(stays) => !stays && setChosen(null)}
        showAlarmConfig={hasAlarmConfig(chosen)}
      />
    </>
  )
})

function AlarmRow({ entry, onOpen }: { entry: AlarmOfDevice; onOpen: () => void }) {
  const { t } = useTranslation()
  const { alarm, device } = entry
  return (
    <li>
      <button
        type="button"
        data-testid={`ov2-global-alarm-${alarm.id}`}
        onClick={onOpen}
        className="flex min-h-14 w-full items-start gap-3 py-3 text-left"
      >
        <span aria-hidden className="mt-2 size-2 shrink-0 rounded-full bg-danger" />
        <span className="min-w-0 flex-1">
          <span className="flex items-baseline justify-between gap-3">
            <span className="font-semibold">{alarmTitle(alarm.type, t)}</span>
            <span className="truncate text-sm text-muted-foreground">{device.name}</span>
          </span>
          {alarm.message && (
            <span className="line-clamp-2 text-sm text-muted-foreground">{alarm.message}</span>
          )}
        </span>
      </button>
    </li>
  )
}
