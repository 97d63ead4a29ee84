import { AreaIconGlyph } from "@/areas/stage"
import { cn, TabsList, TabsTrigger } from "@/core/ui"
import type { HistorySeriesRef } from "@/history/sensors"
import { useTranslation } from "@/i18n"
import { DeviceDot } from "./DeviceDot"
import type { HistoryAreaGroup } from "./model/areaGroups"

interface HistoryAreaChipsProps {
  areas: readonly HistoryAreaGroup<AreaIcon>[]
  series: readonly HistorySeriesRef[]
}

export type AreaIcon = NonNullable<Parameters<typeof AreaIconGlyph>[0]["icon"]>

/** The tabs of the sensors below; they stand in the same `Tabs`. */
export function HistoryAreaChips({ areas, series }: HistoryAreaChipsProps) {
  const { t } = useTranslation()
  return (
    <TabsList
      data-testid="history-area-chips"
      aria-label={t("history.v2.areas", "Áreas")}
      className="min-w-0 flex-1 gap-2 rounded-none bg-transparent p-0 py-1"
    >
      {areas.map(({ id, name, icon, devices }) => {
        const count = series.filter((ref) => devices.some(({ key }) => key === ref.device)).length
        return (
          <TabsTrigger
            key={id}
            value={id}
            data-testid={`history-area-${id}`}
            className={cn(
              "max-w-52 flex-none rounded-full border bg-card pr-3.5 pl-2.5",
              "data-[state=active]:border-leaf data-[state=active]:bg-accent data-[state=active]:text-accent-foreground dark:data-[state=active]:bg-accent",
            )}
          >
            <span className="relative">
              <AreaIconGlyph icon={name === null ? "box" : icon} className="size-4.5" />
              <DeviceDot
                devices={devices}
                className="absolute -top-0.5 -right-1 ring-2 ring-card"
              />
            </span>
            <span className="truncate">{name ?? t("history.v2.no_area", "Sin área")}</span>
            {count > 0 && (
              <span className="tabular -mr-1.5 flex size-5 shrink-0 items-center justify-center rounded-full bg-primary text-[11px] font-semibold text-primary-foreground">
                {count}
              </span>
            )}
          </TabsTrigger>
        )
      })}
    </TabsList>
  )
}
