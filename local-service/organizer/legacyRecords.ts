/*
 * Makes sample notes and tasks of the old organizer, dated relative to the moment a user's records
 * are first read. They are then kept per user, so a task changed by moveToLostArea stays changed
 * until the world is reset.
 */
import { rememberedForUser, type User } from "../people"

const DAY_MS = 86_400_000
const inDays = (days: number) => new Date(Date.now() + days * DAY_MS).toISOString()

/**
 * days counts from today to the due date. With -3 the task was created 8 days ago, was due 3 days
 * ago and is completed; with 4 it was created yesterday and is open.
 */
const task = (user: User, last: number, name: string, description: string, days: number) => ({
  task_id: `9a3f1c20-7b4d-4e8a-8c11-${String(last).padStart(12, "0")}`,
  user_id: user.id,
  room_id: null as string | null,
  name,
  description,
  created_at: inDays(days - 5),
  due_date: inDays(days),
  completed: days < 0,
  source_type: "manual",
  notified_at: null,
  duration_min: 30,
  column_index: 0,
})

/** What the service held of a user's organizer before it lived on the device. */
export const legacyRecordsOf = rememberedForUser((user) => {
  if (user.email !== "grower@caldrimo.test") return { notes: [], tasks: [] }
  return {
    notes: [
      {
        note_id: "9a3f1c20-7b4d-4e8a-8c12-000000000001",
        user_id: user.id,
        title: "Flower tent, day 21",
        content: "Tips slightly burnt, went down to EC 1.4.",
        source_type: "manual",
        created_at: inDays(-40),
        updated_at: inDays(-39),
      },
    ],
    tasks: [
      task(user, 1, "Clean the drip filters", "Rinse them and check the seals.", -3),
      task(user, 2, "Order nutrients", "Two bottles of each.", 4),
      task(user, 3, "Measure the runoff", "EC and pH of the second tray.", 2),
    ],
  }
})

/** The area of a phone that is gone: no other device has it. */
export function moveToLostArea(task?: { room_id: string | null }): void {
  // Changes the stored task itself, so the next reading of the records shows the new area.
  if (task) task.room_id = "5f0a7c52-6d1e-4b0c-9d5f-2f8e6a1b0001"
}
