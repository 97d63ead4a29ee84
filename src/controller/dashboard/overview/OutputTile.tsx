import { ACCENTS } from "@/controller/panel"
import { Card } from "@/core/ui"
import { BulbGlyph, clampPercent, FanGlyph } from "@/live/readouts"
import { useSpringValue } from "../useSpringValue"

interface OutputTileProps {
  kind: "fan" | "light"
  value: number | undefined
  label: string
  status?: string
}

export function OutputTile({ kind, value, label, status }: OutputTileProps) {
  const smoothed = useSpringValue(value)
  const percent = status ? 0 : clampPercent(smoothed)
  const rounded = Math.round(percent)
  const Glyph = kind === "fan" ? FanGlyph : BulbGlyph
  return (
    <Card
      data-testid="output-tile"
      data-kind={kind}
      data-value={rounded}
      className="flex flex-col items-center gap-1 p-3 text-center"
    >
      <span style={{ color: ACCENTS[kind] }}>
        <Glyph pct={percent} />
      </span>
      <span className="tabular text-lg font-semibold">{status ?? `${rounded}%`}</span>
      <span className="text-xs text-muted-foreground">{label}</span>
    </Card>
  )
}
