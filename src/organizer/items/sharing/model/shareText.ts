import { format } from "date-fns"
import type { Translate } from "@/i18n"
import type { OrganizerItemKind } from "@/organizer/data/records"
import { type CanonicalInstant, parseCanonicalInstant } from "@/organizer/data/scope"

export interface SharedItem {
  kind: OrganizerItemKind
  id: string
  title: string
  text: string
  /** Notes have none. */
  at?: CanonicalInstant
}

/** The message that the chat is offered. */
export function buildShareText(t: Translate, items: readonly SharedItem[]): string {
  const blocks = items.map(({ kind, title, text, at }) => {
    const lines = [`${t(`organizer.local.share_${kind}`)}: ${title || text}`]
    if (title && text) lines.push(text)
    if (at) {
      const when = format(parseCanonicalInstant(at), "yyyy-MM-dd HH:mm")
      lines.push(t("organizer.local.share_when", { when }))
    }
    return lines.join("\n")
  })
  return [t("organizer.local.share_intro"), ...blocks].join("\n\n")
}
