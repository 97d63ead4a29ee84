export const AREA_ICONS = [
  "tent",
  "sprout",
  "leaf",
  "flower",
  "home",
  "warehouse",
  "box",
  "sun",
  "droplets",
  "flask",
] as const
export type AreaIcon = (typeof AREA_ICONS)[number]

export const DEFAULT_AREA_ICON: AreaIcon = "tent"

export function isAreaIcon(value: unknown): value is AreaIcon {
  return AREA_ICONS.includes(value as AreaIcon)
}
