import { memo } from "react"
import type { Read } from "@/core/reads"
import { Badge } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerTaskView } from "@/organizer/items/queries"
import { ItemCard } from "./ItemCard"
import { ItemList } from "./ItemList"
import { isSameCard } from "./isSameCard"
import { shortDay, shortTime } from "./model/dates"

interface TaskListProps {
  tasks: Read<OrganizerTaskView[]>
  onDelete: (taskId: string) => Promise<unknown>
  onToggle: (taskId: string, completed: boolean) => void
}

export const TaskList = memo(({ tasks, onDelete, onToggle }: TaskListProps) => {
  const { t } = useTranslation()
  return (
    <ItemList
      read={tasks}
      idOf={({ task_id }) => task_id}
      label={t("organizer.tasks_list_label")}
      none={t("organizer.no_tasks")}
    >
      {(task) => (
        <TaskCard key={task.task_id} task={task} onDelete={onDelete} onToggle={onToggle} />
      )}
    </ItemList>
  )
})

interface TaskCardProps extends Pick<TaskListProps, "onDelete" | "onToggle"> {
  task: OrganizerTaskView
}

const TaskCard = memo(({ task, onDelete, onToggle }: TaskCardProps) => {
  const { t, i18n } = useTranslation()
  const due = new Date(task.due_date)
  const status = t(task.completed ? "organizer.completed" : "organizer.pending")
  return (
    <ItemCard
      kind="task"
      name={task.name}
      when={`${shortDay(due, i18n.language)} ${shortTime(due)}`}
      completed={task.completed}
      badge={
        <Badge
          role="status"
          aria-label={status}
          data-testid="task-status-badge"
          variant={task.completed ? "default" : "secondary"}
        >
          {status}
        </Badge>
      }
      deleteLabel={t("organizer.delete_task")}
      onToggle={(completed) => onToggle(task.task_id, completed)}
      onDelete={() => onDelete(task.task_id)}
    />
  )
}, isSameCard)
