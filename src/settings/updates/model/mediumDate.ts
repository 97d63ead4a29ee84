/**
 * Formats ISO dates in the runtime's default locale, with a dash for a missing one.
 */
const medium = new Intl.DateTimeFormat(undefined, { dateStyle: "medium" })

export function formatMediumDate(iso: string | null | undefined): string {
  return iso ? medium.format(new Date(iso)) : "—"
}
