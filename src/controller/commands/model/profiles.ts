export type ControllerVariant = "ac_ec" | "ec"

const VARIANTS: Record<string, ControllerVariant> = {
  velkor_morvik_ac_ec: "ac_ec",
  velkor_morvik_ec: "ec",
}

export function variantFromDashboardId(
  dashboardId: string | null | undefined,
): ControllerVariant | undefined {
  const id = (dashboardId ?? "").trim().toLowerCase()
  return Object.hasOwn(VARIANTS, id) ? VARIANTS[id] : undefined
}

export function filterProfileOptions<Option extends { value: string }>(
  options: readonly Option[],
  variant: ControllerVariant | undefined,
  exitNum: number,
): Option[] {
  const canFollowFan = variant !== "ec" && exitNum <= 2
  return options.filter(({ value }) => {
    if (value === "water_sensor") return variant === undefined
    if (value === "fan_in" || value === "fan_out") return canFollowFan
    return true
  })
}
