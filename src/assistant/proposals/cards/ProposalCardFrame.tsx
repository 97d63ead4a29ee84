import {
  Box,
  CalendarDays,
  CircuitBoard,
  Cuboid,
  ListTodo,
  type LucideIcon,
  NotebookPen,
  Sparkles,
  Tag,
  Workflow,
} from "lucide-react"
import type { ReactNode } from "react"
import { TagBadge, type TagRecord } from "@/core/tags"
import { useTranslation } from "@/i18n"
import { type ProposalIcon, type ProposalView, proposalLabel } from "./model/proposalView"
import { ProposalChips } from "./ProposalChips"

const ICONS: Record<ProposalIcon, LucideIcon> = {
  device: CircuitBoard,
  task: ListTodo,
  note: NotebookPen,
  event: CalendarDays,
  room: Box,
  room_3d: Cuboid,
  tag: Tag,
  automation: Workflow,
  generic: Sparkles,
}

interface ProposalCardFrameProps {
  view: ProposalView
  testId: string
  statusText?: string
  metaText?: string
  previewText?: string
  tags?: TagRecord[]
  error?: string | null
  footer?: ReactNode
  children?: ReactNode
}

export function ProposalCardFrame(props: ProposalCardFrameProps) {
  const { view, testId, statusText, metaText, previewText, tags = [], error } = props
  const { t } = useTranslation()
  const Icon = ICONS[view.icon]
  const label = proposalLabel(t, view)
  return (
    <article
      data-testid={testId}
      aria-label={label}
      className="space-y-3 rounded-lg border bg-card p-4 text-sm shadow-sm dialog-motion"
    >
      <header className="flex flex-wrap items-center gap-x-2">
        <Icon aria-hidden="true" className="size-4 shrink-0 text-leaf" />
        <h3 className="min-w-0 font-semibold break-words">{label}</h3>
        {metaText && (
          <span className="min-w-0 text-xs break-words text-muted-foreground">{metaText}</span>
        )}
        {statusText && (
          <span className="ml-auto text-xs text-muted-foreground first-letter:uppercase">
            {statusText}
          </span>
        )}
      </header>
      <ProposalChips chips={view.chips} />
      {previewText && <p className="break-words whitespace-pre-line">{previewText}</p>}
      {props.children}
      {tags.length > 0 && (
        <div className="flex flex-wrap gap-1.5">
          {tags.map((tag) => (
            <TagBadge key={tag.tag_id} tag={tag} size="sm" />
          ))}
        </div>
      )}
      {error && (
        <p role="alert" className="text-danger">
          {error}
        </p>
      )}
      {props.footer}
    </article>
  )
}
