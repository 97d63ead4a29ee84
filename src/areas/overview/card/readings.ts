import { BulbGlyph, FanGlyph } from "@/live/readouts"

export const TREND_HOURS = 6

export const OVERVIEW_OUTPUTS = [
  { key: "fan_in_pct", labelKey: "velkor_fan.fan_in", Glyph: FanGlyph },
  { key: "fan_out_pct", labelKey: "velkor_fan.fan_out", Glyph: FanGlyph },
  { key: "light_pct", labelKey: "velkor_fan.light_label", Glyph: BulbGlyph },
] as const

export const OVERVIEW_SPARKS = [
  { key: "co2", labelKey: "rooms.entity_co2" },
  { key: "temp", labelKey: "rooms.entity_temp_1" },
  { key: "humidity", labelKey: "rooms.entity_humidity" },
  { key: "vpd", labelKey: "history.sensor.vpd" },
] as const

export const RELAY_EXITS = [1, 2, 3, 4] as const
