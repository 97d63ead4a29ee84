import { memo, useState } from "react"
import { EventList, NoteList, TaskList } from "@/organizer/page/lists"
import { EventFilters, TaskFilters, type TaskStatus } from "./ItemFilters"
import { ListTab } from "./ListTab"
import { narrowed } from "./model/narrowed"
import type { OrganizerTab } from "./tabs"
import type { PageState } from "./useOrganizerPageState"

interface ListTabsProps
  extends Pick<PageState, "tasksRead" | "eventsRead" | "notesRead" | "labelsOfNotes"> {
  tab: OrganizerTab
  actions: PageState["listActions"]
}

/** Isn't drawn for what happens in the dialogs above it, such as typing. */
export const ListTabs = memo((props: ListTabsProps) => {
  const { tab, tasksRead, eventsRead, notesRead, labelsOfNotes, actions } = props
  const [taskStatus, setTaskStatus] = useState<TaskStatus>("all")
  const [taskRoom, setTaskRoom] = useState("all")
  const [eventRoom, setEventRoom] = useState("all")
  const shownTasks =
    taskStatus === "all"
      ? tasksRead
      : narrowed(tasksRead, ({ completed }) => completed === (taskStatus === "completed"))
  return (
    <>
      {tab === "tasks" && (
        <ListTab
          kind="task"
          read={shownTasks}
          onAdd={actions.addTask}
          filters={
            <TaskFilters
              room={taskRoom}
              onRoom={setTaskRoom}
              status={taskStatus}
              onStatus={setTaskStatus}
            />
          }
        >
          <TaskList
            tasks={shownTasks}
            onDelete={actions.deleteTask}
            onToggle={actions.toggleTask}
          />
        </ListTab>
      )}
      {tab === "events" && (
        <ListTab
          kind="event"
          read={eventsRead}
          onAdd={actions.addEvent}
          filters={<EventFilters room={eventRoom} onRoom={setEventRoom} />}
        >
          <EventList
            events={eventsRead}
            onDelete={actions.deleteEvent}
            onToggle={actions.toggleEvent}
          />
        </ListTab>
      )}
      {tab === "notes" && (
        <ListTab kind="note" read={notesRead} onAdd={actions.addNote}>
          <NoteList
            notes={notesRead}
            labelsOf={labelsOfNotes}
            onEdit={actions.editNote}
            onDelete={actions.deleteNote}
          />
        </ListTab>
      )}
    </>
  )
})
