export const METRIC_COLORS = {
  co2: "#06b6d4",
  temp: "#10b981",
  humidity: "#3b82f6",
  vpd: "#8b5cf6",
} as const
