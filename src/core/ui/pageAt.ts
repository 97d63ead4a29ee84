/** The page in view of those that lie side by side in a scroller. */
export function pageAt(offset: number, pageWidth: number, pageCount: number): number {
  if (pageCount <= 0 || !(pageWidth > 0)) return 0
  return Math.min(pageCount - 1, Math.max(0, Math.round(offset / pageWidth)))
}
