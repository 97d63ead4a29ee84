/*
 * Shows the tab, device and tags that go with a question as a strip of small labels. The drawer's
 * context and the highlights come from two stores, and the slugs worked out from both pick the
 * badges out of the loaded tags.
 */
import { ScanEye } from "lucide-react"
import {
  relevantTags,
  useAiContextHighlightsStore,
  useAiDrawerStore,
} from "@/assistant/context/screen"
import { useDeviceName } from "@/core/deviceApi"
import { TagBadge, useTags } from "@/core/tags"
import { tKey, useTranslation } from "@/i18n"

/** What the assistant is told about the place a question comes from. */
export function TenantContextBadge() {
  const { t } = useTranslation()
  const context = useAiDrawerStore((drawer) => drawer.context)
  const highlights = useAiContextHighlightsStore((state) => state.highlights)
  const { data: tags } = useTags()
  const slugs = relevantTags(context, highlights)
  const device = highlights.find(({ source }) => source === "device")
  // A hook can't be skipped, so it is called with null when no device is highlighted.
  const deviceName = useDeviceName(device?.value ?? null)
  // A device alone is enough to show the strip; the place then reads as the general section.
  if (!context?.tabId && slugs.length === 0 && !device) return null
  return (
    <div
      data-testid="tenant-context-badge"
      className="flex flex-wrap items-center gap-1.5 border-b px-4 py-2 text-xs text-muted-foreground"
    >
      <ScanEye aria-hidden="true" className="size-3.5 shrink-0" />
      <span>
        {t("ai_chat.context_label")}{" "}
        {context?.tabId
          ? t(tKey(`nav.${context.tabId}`), context.tabId)
          : t("settings.sections.general")}
      </span>
      {deviceName && <span>· {deviceName}</span>}
      {tags
        ?.filter(({ slug }) => slugs.includes(slug))
        .map((tag) => (
          <TagBadge key={tag.tag_id} tag={tag} size="sm" />
        ))}
    </div>
  )
}
