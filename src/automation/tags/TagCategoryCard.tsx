import { ChevronDown, ChevronRight, Plus } from "lucide-react"
import { useId } from "react"
import { getTagCategory, type TagCategoryId, type TagRecord } from "@/core/tags"
import { Button, Card } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { CategoryDot } from "./CategoryDot"
import { TagMasterRow } from "./TagMasterRow"

interface TagCategoryCardProps {
  categoryId: TagCategoryId
  masters: readonly TagRecord[]
  isExpanded: boolean
  createLabel?: string
  onToggle: () => void
  onCreate: () => void
  onOpen: (master: TagRecord) => void
}

export function TagCategoryCard(props: TagCategoryCardProps) {
  const { categoryId: id, masters, isExpanded } = props
  const { t } = useTranslation()
  const contentId = useId()
  const row = getTagCategory(id)
  const category = t(row?.nameKey ?? tKey(id))
  const Chevron = isExpanded ? ChevronDown : ChevronRight

  return (
    <Card data-testid={`master-category-${id}`}>
      <button
        type="button"
        aria-expanded={isExpanded}
        aria-controls={contentId}
        onClick={props.onToggle}
        className="flex min-h-12 w-full items-center gap-3 px-card text-left"
      >
        <CategoryDot color={row?.color} />
        <span className="min-w-0 flex-1 font-medium break-words">{category}</span>
        <span data-testid={`master-count-${id}`} className="text-sm text-muted-foreground tabular">
          {masters.length}
        </span>
        <Chevron aria-hidden="true" className="size-4 shrink-0 text-muted-foreground" />
      </button>
      <div id={contentId} hidden={!isExpanded} className="space-y-3 px-card pb-4">
        {isExpanded && (
          <>
            {row && <p className="text-sm text-muted-foreground">{t(row.descKey)}</p>}
            {masters.length === 0 ? (
              <p data-testid={`master-empty-${id}`} className="text-sm">
                {t("tags.empty", "Todavía no tenés {{category}}. Creá el primero 👇", { category })}
              </p>
            ) : (
              <ul className="-mx-2">
                {masters.map((master) => (
                  <TagMasterRow
                    key={master.tag_id}
                    master={master}
                    onOpen={() => props.onOpen(master)}
                  />
                ))}
              </ul>
            )}
            <Button variant="outline" data-testid={`master-create-${id}`} onClick={props.onCreate}>
              <Plus aria-hidden="true" />
              {props.createLabel ?? t("tags.master_create.cta", "Crear {{category}}", { category })}
            </Button>
          </>
        )}
      </div>
    </Card>
  )
}
