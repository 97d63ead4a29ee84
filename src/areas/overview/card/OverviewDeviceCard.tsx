import { ChevronRight } from "lucide-react"
import { memo, useState } from "react"
import { useNavigate } from "react-router"
import { Badge, Card } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { DeviceView } from "@/live/views"
import { Outputs, TelemetryStrip } from "./LiveReadings"
import { ReadingIndicator } from "./ReadingIndicator"
import { RELAY_CONTROLS, RelaySwitches } from "./RelaySwitches"
import { TrendHistory } from "./TrendHistory"
import { useLongPress } from "./useLongPress"

export const DEVICE_HEADING = "ov2-device-heading"

interface OverviewDeviceCardProps {
  view: DeviceView
  /** Off for cards that nobody sees or is about to see: they read nothing from the service. */
  live: boolean
  active: boolean
  motion: boolean
}

export const OverviewDeviceCard = memo(function OverviewDeviceCard(props: OverviewDeviceCardProps) {
  const { view, live, active, motion } = props
  const navigate = useNavigate()
  const entries = useEntries(active)
  const openDevice = () => navigate("/devices", { state: { overviewDeviceId: view.uuid } })
  const longPress = useLongPress(openDevice, (target) =>
    Boolean(target.closest(`[data-testid=${RELAY_CONTROLS}]`)),
  )
  return (
    <Card
      data-testid="ov2-device-card"
      data-device={view.uuid}
      data-detected={view.detected}
      {...longPress}
      onContextMenu={(event) => event.preventDefault()}
      className="@container flex h-full flex-col justify-between gap-3 px-3 pt-2 pb-3 sm:px-4 sm:pb-4 select-none"
    >
      <CardHeading view={view} onOpen={openDevice} />
      <TelemetryStrip view={view} motion={motion} rollKey={String(entries)} />
      <Outputs view={view} />
      <TrendHistory view={view} live={live} motion={motion} drawKey={entries} />
      <div data-testid="ov2-relays" className="flex items-center gap-2">
        <RelaySwitches view={view} live={live} />
        <ReadingIndicator detected={view.detected} agoMs={view.agoMs} />
      </div>
    </Card>
  )
})

/** How often the card came to the front. */
function useEntries(active: boolean): number {
  const [entry, setEntry] = useState({ active, count: 0 })
  if (entry.active !== active) {
    setEntry({ active, count: entry.count + (active ? 1 : 0) })
  }
  return entry.count
}

function CardHeading({ view, onOpen }: { view: DeviceView; onOpen: () => void }) {
  const { t } = useTranslation()
  const name = view.device.name || view.uuid
  return (
    <button
      type="button"
      aria-label={t("overview.v2.open_device", { name })}
      data-testid={DEVICE_HEADING}
      onClick={onOpen}
      className="flex min-h-11 min-w-0 items-center gap-x-2 text-left"
    >
      <span className="flex min-w-0 flex-1 items-center gap-x-2 @max-3xs:flex-wrap">
        <span className="max-w-full truncate text-base font-semibold">{name}</span>
        {view.roomName && (
          <Badge variant="secondary" className="max-w-2/5 min-w-0 shrink @max-3xs:max-w-full">
            <span className="truncate">{view.roomName}</span>
          </Badge>
        )}
      </span>
      <ChevronRight aria-hidden className="ml-auto size-4 shrink-0 text-muted-foreground" />
    </button>
  )
}
