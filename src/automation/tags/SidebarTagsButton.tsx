import { Tags } from "lucide-react"
import { useState } from "react"
import { lazyPart } from "@/core/lazy"
import { Panel } from "@/core/ui"
import { useTranslation } from "@/i18n"

const TagVocabularySection = lazyPart(() =>
  import("./TagVocabularySection").then((m) => m.TagVocabularySection),
)

export function SidebarTagsButton({ onOpen }: { onOpen?: () => void }) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  const title = t("settings.sections.tags", "Connector")
  return (
    <>
      <button
        type="button"
        data-testid="sidebar-tags"
        aria-label={title}
        title={title}
        aria-haspopup="dialog"
        onClick={() => {
          setOpen(true)
          onOpen?.()
        }}
        className="touch-target inline-flex size-10 items-center justify-center rounded-full text-muted-foreground transition-colors hover:bg-accent hover:text-accent-foreground"
      >
        <Tags className="size-5" aria-hidden="true" />
      </button>
      <Panel open={isOpen} onOpenChange={setOpen} data-testid="tags-sheet-content" title={title}>
        <TagVocabularySection />
      </Panel>
    </>
  )
}
