import { useEffect, useRef, useState } from "react"
import { useSearchParams } from "react-router"
import { Tabs, TabsContent } from "@/core/ui"
import { OrganizerDialogs } from "@/organizer/items/forms"
import { OrganizerCalendarView } from "@/organizer/page/calendar"
import { EventList, NoteList, TaskList } from "@/organizer/page/lists"
import {
  OrganizerPrivacySheet,
  RemindersSection,
  TeamPrivacySection,
} from "@/organizer/page/privacy"
import { EventFilters, TaskFilters, type TaskStatus } from "./ItemFilters"
import { ListTab } from "./ListTab"
import { narrowed } from "./model/narrowed"
import { OrganizerTabSwitcher } from "./OrganizerTabSwitcher"
import { TimelineTab } from "./TimelineTab"
import { tabFromViewParam } from "./tabs"
import { type PageState, useOrganizerPageState } from "./useOrganizerPageState"

export function OrganizerPageView() {
  const state = useOrganizerPageState()
  const { tab, showTab, showDay } = useTab()
  const { forms, mutations, handlers } = state

  return (
    <Tabs
      value={tab}
      onValueChange={showTab}
      data-testid="organizer-page"
      className="flex h-full flex-col gap-3 px-4 pt-3"
    >
      <OrganizerTabSwitcher
        end={
          <OrganizerPrivacySheet>
            <RemindersSection />
            <TeamPrivacySection />
          </OrganizerPrivacySheet>
        }
      />
      <TabsContent value="timeline" className="min-h-0 flex-1">
        <TimelineTab {...state} />
      </TabsContent>
      <TabsContent value="calendar" className="min-h-0 flex-1 pb-4">
        <OrganizerCalendarView
          {...state.inRange}
          reads={[state.tasksRead, state.eventsRead]}
          currentDate={state.currentDate}
          onDateChange={state.setCurrentDate}
          onPickDate={(day) => {
            state.setCurrentDate(day)
            showDay(day)
          }}
        />
      </TabsContent>
      <ListTabs {...state} />
      <OrganizerDialogs
        forms={forms}
        task={{
          isSubmitting: mutations.taskCreateMutation.isPending,
          onSubmit: handlers.createTask,
        }}
        event={{
          isSubmitting: mutations.eventCreateMutation.isPending,
          onSubmit: handlers.createEvent,
        }}
        note={{
          isSubmitting:
            mutations.noteCreateMutation.isPending || mutations.noteUpdateMutation.isPending,
          onSubmit: handlers.submitNote,
        }}
      />
    </Tabs>
  )
}

/** The address says which tab is shown. */
function useTab() {
  const [params, setParams] = useSearchParams()
  const tab = tabFromViewParam(params.get("view"))
  const asked = useRef(tab)
  useEffect(() => {
    asked.current = tab
  }, [tab])
  return {
    tab,
    showTab(next: string) {
      // A press asks, and so does the focus that follows it: the way back would need two steps.
      if (next === asked.current) return
      asked.current = tabFromViewParam(next)
      setParams(next === "timeline" ? {} : { view: next })
    },
    showDay: (day: Date) => setParams({}, { state: { day: day.getTime() } }),
  }
}

function ListTabs(state: PageState) {
  const { forms, mutations, handlers, tasksRead, eventsRead, notesRead } = state
  const [taskStatus, setTaskStatus] = useState<TaskStatus>("all")
  const [taskRoom, setTaskRoom] = useState("all")
  const [eventRoom, setEventRoom] = useState("all")
  const shownTasks =
    taskStatus === "all"
      ? tasksRead
      : narrowed(tasksRead, ({ completed }) => completed === (taskStatus === "completed"))
  return (
    <>
      <TabsContent value="tasks" className="min-h-0 flex-1">
        <ListTab
          kind="task"
          read={shownTasks}
          onAdd={() => forms.task.show()}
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
            onDelete={mutations.taskDeleteMutation.mutateAsync}
            onToggle={(taskId, completed) =>
              mutations.taskUpdateMutation.mutate({ taskId, payload: { completed } })
            }
          />
        </ListTab>
      </TabsContent>
      <TabsContent value="events" className="min-h-0 flex-1">
        <ListTab
          kind="event"
          read={eventsRead}
          onAdd={() => forms.event.show()}
          filters={<EventFilters room={eventRoom} onRoom={setEventRoom} />}
        >
          <EventList
            events={eventsRead}
            onDelete={mutations.eventDeleteMutation.mutateAsync}
            onToggle={(eventId, completed) =>
              mutations.eventUpdateMutation.mutate({ eventId, payload: { completed } })
            }
          />
        </ListTab>
      </TabsContent>
      <TabsContent value="notes" className="min-h-0 flex-1">
        <ListTab kind="note" read={notesRead} onAdd={handlers.startCreateNote}>
          <NoteList
            notes={notesRead}
            onEdit={handlers.startEditNote}
            onDelete={mutations.noteDeleteMutation.mutateAsync}
          />
        </ListTab>
      </TabsContent>
    </>
  )
}
