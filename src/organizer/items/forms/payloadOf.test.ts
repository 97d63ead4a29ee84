import { expect, it } from "vitest"
import { eventPayloadOf, taskPayloadOf } from "."

it.each(["", "20277-01-05T10:00", "0026-01-05T10:00", "tomorrow"])(
  "takes %j for no date",
  (text) => {
    const task = { taskName: "Harvest", taskDescription: "Flower tent", taskDueDate: text }
    expect(taskPayloadOf(task)).toBeNull()
    expect(eventPayloadOf({ eventDescription: "Harvest", eventDate: text })).toBeNull()
  },
)
