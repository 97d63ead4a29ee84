import { Cpu } from "lucide-react"
import { type ReactNode, useCallback, useDeferredValue, useRef, useState } from "react"
import { Link } from "react-router"
import { routeForTab, useScreenLayout } from "@/core/navigation"
import { Button, Card, EmptyState, ErrorState, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useMotionAllowed, useOverviewDevices } from "@/live/views"
import { useLocalRooms } from "@/places/runtime"
import { OverviewAlarmsCard } from "./alarms/OverviewAlarmsCard"
import { useOrganizerPage } from "./organizer/useOrganizerPage"
import { DeviceCardList } from "./pager/DeviceCardList"
import { DeviceCardPager, type DeviceCardPagerHandle } from "./pager/DeviceCardPager"
import { AreaStage, type StageAreas } from "./stage/AreaStage"
import { useStageContent } from "./stage/useStageContent"

type OverviewDevices = ReturnType<typeof useOverviewDevices>

interface LayoutProps {
  overview: OverviewDevices
  areas: StageAreas
  device: number
  onDevice: (index: number) => void
}

export function OverviewDashboard() {
  const { t } = useTranslation()
  const Layout = useScreenLayout() === "desktop" ? DesktopOverview : MobileOverview
  const { rooms, isLoading, isFailed, unreadableCount, retry } = useLocalRooms()
  const overview = useOverviewDevices()
  const [chosen, setChosen] = useState(0)
  const device = Math.max(0, Math.min(chosen, overview.views.length - 1))
  return (
    <>
      <h1 className="sr-only">{t("nav.overview", "Overview")}</h1>
      <Layout
        overview={overview}
        areas={{ rooms, isLoading, isFailed: isFailed || unreadableCount > 0, onRetry: retry }}
        device={device}
        onDevice={setChosen}
      />
    </>
  )
}

function MobileOverview(props: LayoutProps) {
  const { overview, areas, device, onDevice } = props
  const { views } = overview
  const stage = useStageContent(views, useDeferredValue(device))
  const motion = useMotionAllowed()
  const [organizerChosen, setOrganizerChosen] = useState(false)
  const organizer = useOrganizerPage(organizerChosen)
  const pager = useRef<DeviceCardPagerHandle>(null)
  const onInteract = useCallback(() => pager.current?.touch(), [])

  function showPage(page: number) {
    setOrganizerChosen(page >= views.length)
    if (page < views.length) onDevice(page)
  }

  return (
    <div
      data-testid="overview-v2"
      data-layout="mobile"
      className="flex min-h-full flex-col gap-3 p-4"
    >
      <AreaStage
        {...stage}
        {...areas}
        motion={motion}
        arrows={false}
        onInteract={onInteract}
        className="min-h-44 flex-1"
      />
      <Devices overview={overview}>
        <DeviceCardPager
          ref={pager}
          views={views}
          trailing={organizer}
          current={organizerChosen && organizer ? views.length : device}
          onChange={showPage}
          motion={motion}
        />
      </Devices>
      <OverviewAlarmsCard
        devices={stage.devices}
        isLoading={overview.isLoading}
        isError={overview.isError}
        onReloadDevices={overview.refetchDevices}
      />
    </div>
  )
}

const nothing = () => undefined

function DesktopOverview(props: LayoutProps) {
  const { overview, areas, device, onDevice } = props
  const { views } = overview
  const stage = useStageContent(views, useDeferredValue(device))
  const motion = useMotionAllowed()
  return (
    <div
      data-testid="overview-v2"
      data-layout="desktop"
      // In a small window the cards stand below the area: side by side their values would overlap.
      className="grid h-full gap-4 p-6 max-lg:grid-rows-[min(11rem,30dvh)_minmax(14rem,1fr)_auto] lg:grid-cols-2 lg:grid-rows-[minmax(0,1fr)_auto]"
    >
      <AreaStage {...stage} {...areas} motion={motion} arrows onInteract={nothing} />
      <Devices overview={overview}>
        <DeviceCardList views={views} current={device} onChange={onDevice} motion={motion} />
      </Devices>
      <div className="col-span-full">
        <OverviewAlarmsCard
          devices={stage.devices}
          isLoading={overview.isLoading}
          isError={overview.isError}
          onReloadDevices={overview.refetchDevices}
        />
      </div>
    </div>
  )
}

/** The cards once there are some, and before that what is the matter. */
function Devices({ overview, children }: { overview: OverviewDevices; children: ReactNode }) {
  const { t } = useTranslation()
  const { views, isLoading, isError, refetchDevices } = overview
  if (views.length > 0) return children
  return (
    <Card className="flex min-h-80 items-center justify-center">
      {isLoading ? (
        <Spinner label={t("common.loading")} className="size-7" />
      ) : isError ? (
        <ErrorState title={t("inventory.load_error")} onRetry={() => void refetchDevices()} />
      ) : (
        <EmptyState
          data-testid="ov2-no-devices"
          icon={<Cpu aria-hidden />}
          title={t("overview.v2.no_devices")}
          action={
            <Button asChild>
              <Link to={routeForTab("provisioning")}>{t("inventory.new_device")}</Link>
            </Button>
          }
        />
      )}
    </Card>
  )
}
