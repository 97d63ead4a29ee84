/*
 * Lists the assistant's automatic tasks and lets each be paused, activated or deleted. The panel
 * reads the list through `autoTaskQueries` and leaves the other states of the read to `ReadView`;
 * each row sends its own changes through `useChangeAutoTask`. Rows keep no copy of the status, so
 * what they show comes from the list.
 */
import { useQuery } from "@tanstack/react-query"
import { X } from "lucide-react"
import { ReadView, readOf } from "@/core/reads"
import { Badge, Button, cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import { type AutoTask, autoTaskQueries, useChangeAutoTask } from "./queries"

/** What the assistant does by itself, again and again. */
export function AutoTasksPanel() {
  const { t } = useTranslation()
  // The count badge appears only once the read is known, so no misleading zero shows before that.
  const tasks = readOf(useQuery(autoTaskQueries.list()))
  return (
    <section className="space-y-3">
      <h3 className="flex items-center gap-2 font-semibold">
        {t("ai_chat.panel_autotasks")}
        {tasks.kind === "known" && <Badge>{tasks.data.length}</Badge>}
      </h3>
      <ReadView
        read={tasks}
        empty={<p className="text-sm text-muted-foreground">{t("ai_chat.tasks_empty")}</p>}
      >
        {(items) => (
          <ul className="divide-y">
            {items.map((task) => (
              <AutoTaskRow key={task.task_id} task={task} />
            ))}
          </ul>
        )}
      </ReadView>
    </section>
  )
}

/**
 * Colour and wording by status. A status that isn't listed here falls back to a muted badge
 * showing the raw text.
 */
const STATES = new Map<string, { look: string; word: TextKey }>([
  ["enabled", { look: "bg-accent text-accent-foreground", word: "organizer.automation_active" }],
  ["paused", { look: "bg-warn/10 text-warn", word: "organizer.automation_inactive" }],
])

function AutoTaskRow({ task }: { task: AutoTask }) {
  const { t } = useTranslation()
  // The hook is bound to one task, so a pending change disables both buttons of this row and
  // leaves the other rows usable.
  const { mutate, isPending } = useChangeAutoTask(task.task_id)
  // Whatever isn't "enabled", including an unknown or empty status, gets the activate button.
  const enabled = task.status === "enabled"
  const state = STATES.get(task.status)
  return (
    <li className="space-y-1 py-3 text-sm">
      <p className="truncate font-medium" title={task.name}>
        {task.name}
      </p>
      <div className="flex items-center gap-1">
        <span
          className={cn(
            "mr-auto rounded-full px-2 py-0.5 text-xs font-medium",
            state?.look ?? "bg-muted",
          )}
        >
          {state ? t(state.word) : task.status}
        </span>
        <Button
          variant="ghost"
          disabled={isPending}
          onClick={() => mutate(enabled ? "paused" : "enabled")}
        >
          {t(enabled ? "ai_chat.pause" : "ai_chat.activate")}
        </Button>
        <Button
          variant="ghost"
          size="icon"
          disabled={isPending}
          aria-label={t("ai_chat.delete")}
          onClick={() => mutate("deleted")}
        >
          <X />
        </Button>
      </div>
    </li>
  )
}
