import { Tags } from "lucide-react"
import { lazyPart } from "@/core/lazy"
import { Dialog, DialogTitle, DialogTrigger, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"

const TagVocabularySection = lazyPart(() =>
  import("./TagVocabularySection").then((m) => m.TagVocabularySection),
)

export function SidebarTagsButton({ onOpen }: { onOpen?: () => void }) {
  const { t } = useTranslation()
  const title = t("settings.sections.tags", "Connector")
  return (
    <Dialog onOpenChange={(open) => open && onOpen?.()}>
      <DialogTrigger
        data-testid="sidebar-tags"
        aria-label={title}
        title={title}
        className="touch-target inline-flex size-10 items-center justify-center rounded-full text-muted-foreground transition-colors hover:bg-accent hover:text-accent-foreground"
      >
        <Tags className="size-5" aria-hidden="true" />
      </DialogTrigger>
      <SheetContent
        data-testid="tags-sheet-content"
        aria-describedby={undefined}
        className="max-h-[82dvh]"
      >
        <DialogTitle className="pr-8">{title}</DialogTitle>
        <TagVocabularySection />
      </SheetContent>
    </Dialog>
  )
}
