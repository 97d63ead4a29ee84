import { isToday } from "date-fns"
import { useEffect, useRef, useState } from "react"
import { useSearchParams } from "react-router"
import { Tabs, TabsContent } from "@/core/ui"
import { OrganizerDialogs } from "@/organizer/items/forms"
import { OrganizerCalendarView } from "@/organizer/page/calendar"
import {
  OrganizerPrivacySheet,
  RemindersSection,
  TeamPrivacySection,
} from "@/organizer/page/privacy"
import { ListTabs } from "./ListTabs"
import { OrganizerTabSwitcher } from "./OrganizerTabSwitcher"
import { TimelineTab } from "./TimelineTab"
import { tabFromViewParam } from "./tabs"
import { useOrganizerPageState } from "./useOrganizerPageState"

const PRIVACY = (
  <OrganizerPrivacySheet>
    <RemindersSection />
    <TeamPrivacySection />
  </OrganizerPrivacySheet>
)

export function OrganizerPageView() {
  const { tab, pressed, showTab, showDay } = useTab()
  const state = useOrganizerPageState(tab)
  const { forms, mutations, handlers } = state

  return (
    <Tabs
      value={pressed}
      onValueChange={showTab}
      data-testid="organizer-page"
      className="flex h-full flex-col gap-3 px-4 pt-3"
    >
      <OrganizerTabSwitcher end={PRIVACY} />
      <TabsContent value={pressed} className="min-h-0 flex-1">
        {tab === "timeline" && <TimelineTab {...state} />}
        {tab === "calendar" && (
          <div className="h-full pb-4">
            <OrganizerCalendarView
              tasks={state.tasks}
              events={state.events}
              reads={[state.tasksRead, state.eventsRead]}
              currentDate={state.currentDate}
              onDateChange={state.setCurrentDate}
              onPickDate={(day) => {
                state.setCurrentDate(day)
                showDay(day)
              }}
            />
          </div>
        )}
        <ListTabs
          tab={tab}
          tasksRead={state.tasksRead}
          eventsRead={state.eventsRead}
          notesRead={state.notesRead}
          labelsOfNotes={state.labelsOfNotes}
          actions={state.listActions}
        />
      </TabsContent>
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

/** The address says which tab is shown. The pressed one is marked at once, before its content is drawn. */
function useTab() {
  const [params, setParams] = useSearchParams()
  const tab = tabFromViewParam(params.get("view"))
  const [press, setPress] = useState({ from: tab, to: tab })
  const asked = useRef(tab)
  useEffect(() => {
    asked.current = tab
    setPress({ from: tab, to: tab })
  }, [tab])
  return {
    tab,
    pressed: press.from === tab ? press.to : tab,
    showTab(next: string) {
      // A press asks, and so does the focus that follows it: the way back would need two steps.
      if (next === asked.current) return
      asked.current = tabFromViewParam(next)
      setPress({ from: tab, to: asked.current })
      setParams(next === "timeline" ? {} : { view: next })
    },
    // Today opens as always, about now.
    showDay: (day: Date) => setParams({}, isToday(day) ? {} : { state: { day: day.getTime() } }),
  }
}
