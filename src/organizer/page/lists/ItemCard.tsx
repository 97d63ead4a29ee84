import type { ReactNode } from "react"
import { cn, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DeleteButton } from "./cardButtons"

interface ItemCardProps {
  kind: "task" | "event"
  name: string
  when: ReactNode
  completed: boolean
  badge?: ReactNode
  deleteLabel: string
  onToggle: (completed: boolean) => void
  onDelete: () => Promise<unknown>
}

/** One line of the tasks and events lists. */
export function ItemCard(props: ItemCardProps) {
  const { kind, name, when, completed, badge, deleteLabel, onToggle, onDelete } = props
  const { t } = useTranslation()
  return (
    <li
      aria-label={name}
      data-testid={`${kind}-card`}
      className={cn(
        "flex flex-wrap items-center justify-end gap-x-3 rounded-2xl border bg-card py-2 pr-1.5 pl-4 transition-colors",
        completed && "border-emerald-600/40 bg-card/60",
      )}
    >
      <Switch
        data-testid={`${kind}-toggle`}
        checked={completed}
        onCheckedChange={onToggle}
        aria-label={t(completed ? "organizer.mark_pending" : "organizer.mark_completed")}
      />
      <div className="min-w-[7.5rem] flex-1">
        <p
          className={cn(
            "line-clamp-3 font-medium wrap-anywhere",
            completed && "text-muted-foreground line-through",
          )}
        >
          {name}
        </p>
        <p className="tabular mt-0.5 truncate text-xs text-muted-foreground">{when}</p>
      </div>
      <div className="flex items-center gap-3">
        {badge}
        <DeleteButton
          testId={`${kind}-delete-btn`}
          label={deleteLabel}
          name={name}
          onDelete={onDelete}
        />
      </div>
    </li>
  )
}
