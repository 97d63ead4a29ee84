export function signalStrengthClass(rssi: number): "strong" | "mid" | "weak" {
  if (rssi > -60) return "strong"
  return rssi > -80 ? "mid" : "weak"
}
