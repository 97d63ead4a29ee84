/*
 * Turns raw header data into what the strip shows: a model name and a count of signal bars from 0
 * to 4.
 */
import type { ControllerVariant } from "@/controller/commands"

const VARIANT_LABELS: Record<ControllerVariant, string> = {
  ac_ec: "Velkor_Morvik_AC_EC",
  ec: "Velkor_Morvik_EC",
}

export function controllerModelLabel(
  variant: ControllerVariant | undefined,
  dashboardId: string | undefined,
): string {
  if (dashboardId === "tavrin_ac_ec") return "Ulvam CO2 Controller AC-EC"
  return (variant && VARIANT_LABELS[variant]) || "Velkor_Morvik"
}

const BAR_FLOORS = [-65, -75, -85]

export function wifiBarsFromRssi(rssi: unknown): number {
  if (rssi === undefined || rssi === null || rssi === "") return 0
  const value = Number(rssi)
  if (!Number.isFinite(value) || value >= 0) return 0
  // A negative reading earns one bar plus one for each floor it reaches: -70 reaches -75 and -85,
  // so 3.
  return 1 + BAR_FLOORS.filter((floor) => value >= floor).length
}
