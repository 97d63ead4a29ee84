import { useState } from "react"
import { readOf } from "@/core/reads"
import {
  groupTagsByCategory,
  type TagCategoryId,
  type TagRecord,
  useCreateTagMutation,
  useTags,
  visibleTagCategories,
} from "@/core/tags"
import { ErrorState } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { CreateTagMasterDialog } from "./CreateTagMasterDialog"
import { TagCategoryCard } from "./TagCategoryCard"
import { TagMasterConfigSheet } from "./TagMasterConfigSheet"

interface TagGroupsListProps {
  onlyCategories?: readonly TagCategoryId[]
  excludeCategories?: readonly TagCategoryId[]
  notificationCreateLabel?: string
}

export function TagGroupsList({
  onlyCategories,
  excludeCategories = [],
  notificationCreateLabel,
}: TagGroupsListProps) {
  const { t } = useTranslation()
  const shown = visibleTagCategories().filter(
    (id) => (onlyCategories?.includes(id) ?? true) && !excludeCategories.includes(id),
  )
  const [expanded, setExpanded] = useState<TagCategoryId | null>(shown[0] ?? null)
  const [creating, setCreating] = useState<TagCategoryId | null>(null)
  const [configured, setConfigured] = useState<TagRecord | null>(null)
  const tags = readOf(useTags(), () => false)
  const create = useCreateTagMutation()

  if (tags.kind === "failed") {
    return (
      <ErrorState
        data-testid="master-groups-error"
        title={t("tags.error", "No se pudieron cargar las etiquetas.")}
        onRetry={tags.retry}
      />
    )
  }
  if (tags.kind !== "known") {
    return (
      <div data-testid="master-groups-loading" aria-busy="true" className="space-y-3">
        {shown.map((id) => (
          <div key={id} className="h-12 animate-pulse rounded-xl bg-muted" />
        ))}
      </div>
    )
  }
  const groups = groupTagsByCategory(tags.data)
  return (
    <div className="space-y-3">
      {shown.map((id) => (
        <TagCategoryCard
          key={id}
          categoryId={id}
          masters={groups[id] ?? []}
          isExpanded={expanded === id}
          createLabel={id === "notificacion" ? notificationCreateLabel : undefined}
          onToggle={() => setExpanded(expanded === id ? null : id)}
          onCreate={() => setCreating(id)}
          onOpen={setConfigured}
        />
      ))}
      {creating && (
        <CreateTagMasterDialog
          open
          categoryId={creating}
          onClose={() => setCreating(null)}
          onCreate={async (payload) => setConfigured(await create.mutateAsync(payload))}
        />
      )}
      {configured && (
        <TagMasterConfigSheet open tag={configured} onClose={() => setConfigured(null)} />
      )}
    </div>
  )
}
