import { useTranslation } from "@/i18n"

type DisclosureId = "m1" | "m2" | "m3" | "m4" | "m5" | "m6" | "m7" | "m8" | "export_without_areas"

/** Short truths about where the data are and what may happen to them. */
export function OrganizerDisclosureText({ messages }: { messages: readonly DisclosureId[] }) {
  const { t } = useTranslation()
  return (
    <div className="grid gap-2 text-sm leading-relaxed text-muted-foreground">
      {messages.map((id) => (
        <p key={id}>{t(`organizer.local.${id}`)}</p>
      ))}
    </div>
  )
}
