import { FAN_ORDERED_PAIRS, LIGHT_ORDERED_PAIRS } from "@/controller/fields"
import { i18n, type TextKey } from "@/i18n"

const LABELS: Record<string, TextKey> = {
  exh_min_day: "velkor_fan.fan.min_day",
  exh_max_day: "velkor_fan.fan.max_day",
  exh_min_night: "velkor_fan.fan.min_night",
  exh_max_night: "velkor_fan.fan.max_night",
  dim_from: "velkor_fan.light.dim_from",
  dim_to: "velkor_fan.light.dim_to",
  restart_high: "velkor_fan.light.restart",
  restart_low: "velkor_fan.light.overheat_stop",
}

interface Refusal {
  issues: readonly { code?: string; path: readonly PropertyKey[] }[]
}

/** Names the two fields that stand in the wrong order, as they are called on the screen. */
export function pairMessage({ issues }: Refusal): string | undefined {
  const key = issues.find(({ code }) => code === "custom")?.path[0]
  const pair = [...FAN_ORDERED_PAIRS, ...LIGHT_ORDERED_PAIRS].find(([lower]) => lower === key)
  const [lower, upper] = pair?.map((name) => LABELS[name]) ?? []
  if (!lower || !upper) return undefined
  return i18n.t("velkor_fan.must_be_below", { lower: i18n.t(lower), upper: i18n.t(upper) })
}
