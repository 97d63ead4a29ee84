import { useQueryClient } from "@tanstack/react-query"
import { type ReactNode, useEffect, useRef, useState } from "react"
import { CO2Tab, FanTab } from "@/controller/climate"
import { type ControllerVariant, useFwOtaEventsStore } from "@/controller/commands"
import { isTabDirty, useDeparture, useLeaveQuestion } from "@/controller/departure"
import { ExitsTab, hasUnsentSchedule, useScheduleQuestion } from "@/controller/exitSettings"
import { useExitNames, useExitsSetpointValues } from "@/controller/exits"
import { GeneralTab } from "@/controller/general"
import { LightTab } from "@/controller/light"
import type { DashboardTabId } from "@/controller/panel"
import { AppliedPreset, PresetsCard, usePresetsContext } from "@/controller/presets"
import { recordActivity } from "@/core/activity"
import { lazyPart } from "@/core/lazy"
import { askUnsaved } from "@/core/navigation"
import { useLayoutMode } from "@/core/platform"
import { ErrorBoundary, useIsDarkMode } from "@/core/ui"
import { ControllerHeader } from "./ControllerHeader"
import { DashboardTabs, panelElementId, tabElementId } from "./DashboardTabs"
import { isCo2TabAvailable } from "./model/tabs"
import { OverviewTab } from "./overview/OverviewTab"
import { useControllerLiveValues } from "./useControllerLiveValues"

const PresetPreview = lazyPart(() => import("./PresetPreview").then((m) => m.PresetPreview))

export interface ControllerDashboardProps {
  deviceId?: string
  definition?: { variant?: unknown; dashboardId?: string }
}

function readVariant(variant: unknown): ControllerVariant | undefined {
  return variant === "ac_ec" || variant === "ec" ? variant : undefined
}

function useScreenViews(deviceId: string | undefined, tab: DashboardTabId) {
  const lastViewed = useRef("")
  useEffect(() => {
    const view = `${deviceId}:${tab}`
    if (!deviceId || view === lastViewed.current) return
    lastViewed.current = view
    void recordActivity([{ eventType: "screen_viewed", screenId: `co2_fan.${tab}`, deviceId }])
  }, [deviceId, tab])
}

export function ControllerDashboard({ deviceId, definition = {} }: ControllerDashboardProps) {
  const isMobile = useLayoutMode() === "mobile"
  const isDark = useIsDarkMode()
  const live = useControllerLiveValues(deviceId)
  const exits = useExitsSetpointValues(deviceId ?? "")
  const exitNames = useExitNames(deviceId)
  const { preview, setPreview } = usePresetsContext()
  const [tab, setTab] = useState<DashboardTabId>("overview")
  useScreenViews(deviceId, tab)
  const editedId = preview ? undefined : deviceId
  const departure = useDeparture(editedId, tab)
  const schedule = useScheduleQuestion(deviceId)
  const cache = useQueryClient()
  useLeaveQuestion({
    isUnsaved: () =>
      // The name of an exit stands in no form while it is sent.
      cache.isMutating() > 0 ||
      (deviceId !== undefined && hasUnsentSchedule(deviceId)) ||
      (editedId !== undefined && isTabDirty(editedId, tab)),
    ask: (leave) => departure.request(() => schedule.request(leave)),
  })

  useEffect(() => useFwOtaEventsStore.getState().follow(deviceId), [deviceId])

  const variant = readVariant(definition.variant)
  const { isOnline } = live
  const isCo2Available = isCo2TabAvailable(live.sensorType)

  function requestTab(next: DashboardTabId) {
    if (next !== tab) departure.request(() => askUnsaved(() => setTab(next)))
  }

  function closePreview() {
    setPreview(undefined)
    if (tab === "co2" && !isCo2Available) setTab("general")
  }

  return (
    <div
      data-testid="velkor-fan-32a"
      data-layout={isMobile ? "mobile" : "desktop"}
      data-theme={isDark ? "dark" : undefined}
      className="mx-auto w-full max-w-4xl space-y-3 p-3 sm:p-4"
    >
      <ControllerHeader
        wifiRssi={live.wifiRssi}
        isConnected={isOnline}
        saveStatus={live.isSaving ? "saving" : "idle"}
        variant={variant}
        dashboardId={definition.dashboardId}
        isMobile={isMobile}
      />
      <DashboardTabs
        current={tab}
        onRequest={requestTab}
        isCo2Available={isCo2Available || preview !== undefined}
        isMobile={isMobile}
      />
      {preview && deviceId && (
        <PresetsCard previewBarOnly deviceId={deviceId} onReturn={closePreview} />
      )}
      <div role="tabpanel" id={panelElementId(tab)} aria-labelledby={tabElementId(tab)}>
        {deviceId && (
          // In the settings' tabs over the line for their news: it comes late and must move nothing.
          <div
            className={tab === "overview" ? "*:mb-3" : "sticky top-0 z-20 flow-root h-0 *:-mt-2"}
          >
            <AppliedPreset deviceId={deviceId} />
          </div>
        )}
        {tab === "overview" ? (
          <OverviewTab
            live={live}
            exitsData={exits.data}
            exitNames={exitNames}
            deviceOnline={isOnline}
            deviceId={deviceId}
          />
        ) : (
          <ErrorBoundary>
            {preview ? (
              <PresetPreview key={preview.id} tab={tab} preset={preview} variant={variant} />
            ) : (
              deviceId && settingsTab(tab, deviceId, variant, live)
            )}
          </ErrorBoundary>
        )}
      </div>
      {departure.dialog}
      {schedule.dialog}
    </div>
  )
}

function settingsTab(
  tab: Exclude<DashboardTabId, "overview">,
  deviceId: string,
  variant: ControllerVariant | undefined,
  live: ReturnType<typeof useControllerLiveValues>,
): ReactNode {
  switch (tab) {
    case "co2":
      return <CO2Tab deviceId={deviceId} />
    case "light":
      return <LightTab deviceId={deviceId} />
    case "fan":
      return <FanTab deviceId={deviceId} />
    case "exits":
      return (
        <ExitsTab
          deviceId={deviceId}
          relays={live.relays}
          onToggleRelay={live.toggleRelay}
          relayActionPending={live.isSaving}
          variant={variant}
        />
      )
    case "general":
      return <GeneralTab deviceId={deviceId} />
  }
}
