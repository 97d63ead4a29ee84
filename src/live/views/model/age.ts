export type AgeKey = "ago_s" | "ago_min" | "ago_h" | "ago_d"

export function formatAge(ms: number): { key: AgeKey; n: number } {
  const seconds = Math.floor(ms / 1000)
  if (seconds < 60) return { key: "ago_s", n: seconds }
  if (seconds < 3600) return { key: "ago_min", n: Math.floor(seconds / 60) }
  if (seconds < 86_400) return { key: "ago_h", n: Math.floor(seconds / 3600) }
  return { key: "ago_d", n: Math.floor(seconds / 86_400) }
}
