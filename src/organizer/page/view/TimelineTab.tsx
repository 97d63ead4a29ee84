import { useState } from "react"
import { TimelineCreateDialog } from "@/organizer/items/forms"
import { ItemsStatus } from "@/organizer/items/queries"
import { toLocalDateTimeInput } from "@/organizer/items/schedule"
import { OrganizerTimeline } from "@/organizer/timeline/tab"
import type { PageState } from "./useOrganizerPageState"

const NO_CREATION = { open: false, date: "", durationMin: 0, columnIndex: 0 }

export function TimelineTab(props: PageState) {
  const { tasks, events, tasksRead, eventsRead, arc, pickedDay, mutations } = props
  const [creation, setCreation] = useState(NO_CREATION)
  const { taskCreateMutation, eventCreateMutation } = mutations
  return (
    <div data-testid="organizer-tab-timeline-content" className="h-full pb-0 sm:pb-4">
      <OrganizerTimeline
        tasks={tasks}
        events={events}
        mutations={mutations}
        onTapHoldCreate={(start, durationMin, columnIndex) =>
          setCreation({ open: true, date: toLocalDateTimeInput(start), durationMin, columnIndex })
        }
        arcDays={arc.arcDays}
        setArcDays={arc.setArcDays}
        openAt={pickedDay}
        status={<ItemsStatus reads={[tasksRead, eventsRead]} />}
      />
      <TimelineCreateDialog
        open={creation.open}
        onOpenChange={(open) => setCreation({ ...creation, open })}
        initialDateISO={creation.date}
        initialDurationMin={creation.durationMin}
        initialColumnIndex={creation.columnIndex}
        onCreateTask={(task, duration_min) =>
          taskCreateMutation.mutateAsync({ ...task, duration_min })
        }
        onCreateEvent={(event, duration_min) =>
          eventCreateMutation.mutateAsync({ ...event, duration_min })
        }
        isSubmitting={taskCreateMutation.isPending || eventCreateMutation.isPending}
      />
    </div>
  )
}
