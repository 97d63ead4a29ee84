export function clampPercent(value: unknown): number {
  return typeof value === "number" && Number.isFinite(value) ? Math.min(100, Math.max(0, value)) : 0
}

export function pageAt(offset: number, pageWidth: number, pageCount: number): number {
  if (pageCount <= 0 || !(pageWidth > 0)) return 0
  return Math.min(pageCount - 1, Math.max(0, Math.round(offset / pageWidth)))
}
