import { RadioGroup } from "radix-ui"
import { cn } from "@/core/ui"
import { HISTORY_RANGES, type HistoryRangeId } from "@/history/sensors"
import { useTranslation } from "@/i18n"

interface HistoryRangeBarProps {
  value: HistoryRangeId
  onChange: (range: HistoryRangeId) => void
}

export function HistoryRangeBar({ value, onChange }: HistoryRangeBarProps) {
  const { t } = useTranslation()
  return (
    <RadioGroup.Root
      data-testid="history-range-bar"
      aria-label={t("history.v2.range", "Rango")}
      orientation="horizontal"
      value={value}
      onValueChange={(range) => onChange(range as HistoryRangeId)}
      className="grid w-full grid-cols-5 gap-1 rounded-xl bg-muted p-1"
    >
      {HISTORY_RANGES.map(({ id }) => (
        <RadioGroup.Item
          key={id}
          value={id}
          data-testid={`history-range-${id}`}
          className={cn(
            "tabular min-h-9 rounded-lg text-sm font-medium text-muted-foreground pointer-coarse:min-h-11",
            "transition-colors duration-150 ease-calm hover:text-foreground",
            "data-[state=checked]:bg-primary data-[state=checked]:text-primary-foreground",
          )}
        >
          {t(`history.v2.range_${id}`)}
        </RadioGroup.Item>
      ))}
    </RadioGroup.Root>
  )
}
