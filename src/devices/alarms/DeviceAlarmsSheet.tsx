import { useQuery } from "@tanstack/react-query"
import { Bell, Clock, SlidersHorizontal } from "lucide-react"
import { type ReactNode, useMemo, useState } from "react"
import { isTabDirty, useDeparture, useLeaveQuestion } from "@/controller/departure"
import { ErrorBoundary, Panel, Tabs, TabsContent, TabsList, TabsTrigger } from "@/core/ui"
import { AlarmThresholdsSection, ControlsTab } from "@/devices/triggers"
import { useTranslation } from "@/i18n"
import { ActiveAlarms, AlarmHistory } from "./AlarmLists"
import { deviceAlarmQueries } from "./queries"
import { useAlarmNews } from "./useAlarmNews"

/** An alarm that ends is announced by nobody. */
const REFRESH_MS = 15_000

interface DeviceAlarmsSheetProps {
  /** None while no device is chosen; the sheet stays mounted and keeps its tab. */
  deviceId: string | null | undefined
  deviceName?: string | null
  open: boolean
  onOpenChange: (open: boolean) => void
  showAlarmConfig: boolean
}

export function DeviceAlarmsSheet(props: DeviceAlarmsSheetProps) {
  const { deviceId, deviceName: name, open, onOpenChange, showAlarmConfig } = props
  const { t } = useTranslation()
  const [tab, setTab] = useState("active")
  const isShown = open && Boolean(deviceId)
  // Whichever tab is open: the count stands on the tabs, and a firing sensor on its limits.
  const { data } = useQuery({
    ...deviceAlarmQueries.active(deviceId ?? ""),
    enabled: isShown,
    refetchInterval: REFRESH_MS,
  })
  useAlarmNews(useMemo(() => (isShown && deviceId ? [deviceId] : []), [isShown, deviceId]))
  const alarms = data?.items ?? []
  const editedId = (showAlarmConfig && deviceId) || undefined
  const departure = useDeparture(editedId, "general")

  return (
    // Its own box is empty, the panel being elsewhere, and would still take a gap in the page.
    <Tabs value={tab} onValueChange={setTab} className="contents">
      <Panel
        open={open}
        onOpenChange={(next) =>
          next ? onOpenChange(true) : departure.request(() => onOpenChange(false))
        }
        title={
          <span className="flex items-center gap-2">
            <Bell aria-hidden="true" className="size-5" />
            {t("alarms.title", "Alarms")}
          </span>
        }
        description={
          name
            ? t("alarms.subtitle_with_device", "Active, thresholds and history for {{name}}", {
                name,
              })
            : t("alarms.subtitle", "Active alarms, thresholds, and history")
        }
        bar={
          <TabsList>
            <SheetTab
              value="active"
              icon={<Bell />}
              label={t("alarms.tab_active", "Active")}
              count={alarms.length}
            />
            <SheetTab
              value="configure"
              icon={<SlidersHorizontal />}
              label={t("alarms.tab_configure", "Telemetry")}
            />
            <SheetTab value="history" icon={<Clock />} label={t("alarms.tab_history", "History")} />
            <SheetTab
              value="notifications"
              icon={<Bell />}
              label={t("alarms.tab_notifications", "Controles")}
            />
          </TabsList>
        }
      >
        {deviceId && (
          <ErrorBoundary key={`${deviceId} ${tab}`}>
            <TabsContent value="active" className="pt-4">
              <ActiveAlarms deviceId={deviceId} />
            </TabsContent>
            <TabsContent value="configure" className="pt-4">
              {showAlarmConfig ? (
                <AlarmThresholdsSection
                  deviceId={deviceId}
                  open={open}
                  activeAlarmTypes={alarms.flatMap((alarm) => alarm.type || [])}
                />
              ) : (
                <p className="py-12 text-center text-sm text-muted-foreground">
                  {t(
                    "alarms.configure_unavailable",
                    "Alarm configuration is not available for this device type.",
                  )}
                </p>
              )}
            </TabsContent>
            <TabsContent value="history" className="pt-2">
              <AlarmHistory deviceId={deviceId} />
            </TabsContent>
            <TabsContent value="notifications" className="pt-4">
              <ControlsTab deviceId={deviceId} open={open} />
            </TabsContent>
          </ErrorBoundary>
        )}
        {editedId && <LeaveQuestion deviceId={editedId} ask={departure.request} />}
        {departure.dialog}
      </Panel>
    </Tabs>
  )
}

interface LeaveQuestionProps {
  deviceId: string
  ask(leave: () => void): void
}

/** Only there while the sheet is open: the dashboard of a controller has a question of its own. */
function LeaveQuestion({ deviceId, ask }: LeaveQuestionProps) {
  useLeaveQuestion({ isUnsaved: () => isTabDirty(deviceId, "general"), ask })
  return null
}

interface SheetTabProps {
  value: string
  icon: ReactNode
  label: string
  count?: number
}

function SheetTab({ value, icon, label, count = 0 }: SheetTabProps) {
  return (
    <TabsTrigger
      value={value}
      className="relative basis-0 flex-col gap-1 px-1 py-1.5 text-xs sm:flex-row sm:gap-2 sm:text-sm"
    >
      {icon}
      {label}
      {count > 0 && (
        <span className="tabular absolute top-0.5 left-1/2 ml-1 flex h-4 min-w-4 items-center justify-center rounded-full bg-destructive px-1 text-[10px] font-semibold text-destructive-foreground sm:static sm:ml-0">
          {count}
        </span>
      )}
    </TabsTrigger>
  )
}
