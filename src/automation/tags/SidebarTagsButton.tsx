import { Tags } from "lucide-react"
import { useState } from "react"
import { useTags } from "@/core/tags"
import {
  Badge,
  Dialog,
  DialogTitle,
  DialogTrigger,
  EmptyState,
  ErrorState,
  SheetContent,
  Spinner,
} from "@/core/ui"
import { useTranslation } from "@/i18n"

export function SidebarTagsButton({ onOpen }: { onOpen?: () => void }) {
  const { t } = useTranslation()
  const [open, setOpen] = useState(false)
  const title = t("settings.sections.tags", "Connector")

  const change = (next: boolean) => {
    setOpen(next)
    if (next) onOpen?.()
  }

  return (
    <Dialog open={open} onOpenChange={change}>
      <DialogTrigger
        data-testid="sidebar-tags"
        aria-label={title}
        title={title}
        className="inline-flex size-11 items-center justify-center rounded-full text-muted-foreground transition-colors hover:bg-accent hover:text-accent-foreground"
      >
        <Tags className="size-5" aria-hidden="true" />
      </DialogTrigger>
      <SheetContent data-testid="tags-sheet-content" aria-describedby={undefined}>
        <DialogTitle>{title}</DialogTitle>
        <TagList />
      </SheetContent>
    </Dialog>
  )
}

function TagList() {
  const { t } = useTranslation()
  const tags = useTags()
  if (tags.isPending) return <Spinner className="mx-auto my-8" label={t("tags.loading")} />
  if (tags.isError) return <ErrorState onRetry={() => tags.refetch()} />
  if (tags.data.length === 0) return <EmptyState icon={<Tags />} title={t("tags.no_tags")} />
  return (
    <ul className="flex flex-wrap gap-2">
      {tags.data.map((tag) => (
        <li key={tag.tag_id}>
          <Badge variant="outline" className="px-3 py-1.5 text-sm">
            <span
              className="size-2 rounded-full bg-leaf"
              style={tag.color ? { backgroundColor: tag.color } : undefined}
            />
            {tag.display_name}
          </Badge>
        </li>
      ))}
    </ul>
  )
}
