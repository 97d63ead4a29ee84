/*
 * Holds the parts from which a connections sheet is put together: an icon button that opens the
 * sheet, a titled section, and a section listing assigned tags. They fetch nothing themselves; the
 * caller passes in the content and the reads. Spanish texts in the code are the fallbacks for the
 * translations.
 */
import type { LucideIcon } from "lucide-react"
import { type ReactNode, useId } from "react"
import { type Read, ReadView } from "@/core/reads"
import { type EntityTags, TagBadge } from "@/core/tags"
import { Button, Dialog, DialogTitle, DialogTrigger, SheetContent } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface ConnectionsButtonProps {
  /** What the sheet is about, as people call it. */
  entity: string
  icon: LucideIcon
  testId: string
  sheetTestId: string
  children: ReactNode
}

/**
 * The dialog gets no open state from outside: its trigger opens it, so the caller has nothing to
 * track.
 */
export function ConnectionsButton(props: ConnectionsButtonProps) {
  // Renamed with a capital because JSX takes a lower-case tag for an HTML element and not for a
  // component.
  const { entity, icon: Icon, testId, sheetTestId, children } = props
  const { t } = useTranslation()
  // Serves both as the accessible name and as the tooltip, since the button shows only an icon.
  const label = t("tags.connections.iconLabel", "Ver conexiones")
  return (
    <Dialog>
      <DialogTrigger asChild>
        <Button variant="ghost" size="icon" aria-label={label} title={label} data-testid={testId}>
          <Icon aria-hidden />
        </Button>
      </DialogTrigger>
      <SheetContent
        data-testid={sheetTestId}
        aria-describedby={undefined}
        className="max-h-[80dvh]"
      >
        <DialogTitle className="pr-8 leading-snug">
          {t("tags.connections.title", "Conexiones de {{entity}}", { entity })}
        </DialogTitle>
        <div className="space-y-6">{children}</div>
      </SheetContent>
    </Dialog>
  )
}

interface ConnectionSectionProps {
  testId: string
  title: string
  children: ReactNode
}

export function ConnectionSection({ testId, title, children }: ConnectionSectionProps) {
  // Ties the section to its heading for screen readers; a generated id stays unique when several
  // sections are on the page.
  const id = useId()
  return (
    <section data-testid={testId} aria-labelledby={id} className="space-y-3">
      <h3 id={id} className="text-xs font-semibold tracking-wide text-muted-foreground uppercase">
        {title}
      </h3>
      {children}
    </section>
  )
}

interface AssignedTagsProps {
  testId: string
  tags: Read<EntityTags>
  emptyText: string
}

/**
 * The empty text gets its own test id derived from the section's: "connections-assigned" gives
 * "connections-assigned-empty". ReadView decides between that text and the badges.
 */
export function AssignedTags({ testId, tags, emptyText }: AssignedTagsProps) {
  const { t } = useTranslation()
  return (
    <ConnectionSection testId={testId} title={t("tags.connections.assignedTo", "Asignado a")}>
      <ReadView
        inline
        read={tags}
        empty={
          <p data-testid={`${testId}-empty`} className="text-sm">
            {emptyText}
          </p>
        }
      >
        {(answer) => (
          <div className="flex flex-wrap gap-2">
            {answer.tags.map((tag) => (
              <TagBadge key={tag.tag_id} tag={tag} />
            ))}
          </div>
        )}
      </ReadView>
    </ConnectionSection>
  )
}
