import { TriangleAlert, Wifi, WifiOff } from "lucide-react"
import { cn } from "@/core/ui"

interface StatusChipProps {
  kind: string
  value: number
  label: string
}

const OTHER = { Icon: null, tone: "bg-muted text-muted-foreground" }

const STATUS_CHIP_STYLES = new Map([
  ["alert", { Icon: TriangleAlert, tone: "bg-rose-500/12 text-rose-700 dark:text-rose-300" }],
  ["online", { Icon: Wifi, tone: "bg-emerald-500/12 text-emerald-800 dark:text-emerald-300" }],
  ["offline", { Icon: WifiOff, tone: "bg-amber-500/14 text-amber-800 dark:text-amber-300" }],
])

export function StatusChip({ kind, value, label }: StatusChipProps) {
  const { Icon, tone } = STATUS_CHIP_STYLES.get(kind) ?? OTHER
  return (
    <span
      data-chip-kind={kind}
      data-chip-value={value}
      className={cn("inline-flex h-6 items-center gap-1 rounded-full px-2.5 font-medium", tone)}
    >
      {Icon && <Icon aria-hidden className="size-3.5" />}
      {label}
    </span>
  )
}
