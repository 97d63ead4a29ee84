export {
  createEventsRepository,
  type EventFilter,
  type EventInput,
  type EventPatch,
  type EventsRepository,
  type OrganizerEvent,
} from "./events"
export type { OrganizerItemKind, OrganizerItemRef } from "./itemRef"
export { createLabelsRepository, type LabelsRepository, type OrganizerLabel } from "./labels"
export {
  createNotesRepository,
  type NoteInput,
  type NotePatch,
  type NotesRepository,
  type OrganizerNote,
} from "./notes"
export {
  ARC_DAYS_CHOICES,
  createPreferencesRepository,
  isArcDays,
  isColumnCount,
  ORGANIZER_PREFERENCE_DEFAULTS,
  type OrganizerPreferenceName,
  type OrganizerPreferences,
  type PreferencesRepository,
} from "./preferences"
export {
  createRemindersRepository,
  type OrganizerReminder,
  type RemindersRepository,
} from "./reminders"
export {
  createScopeStateRepository,
  type LegacyChoice,
  type ScopeStateRepository,
} from "./scopeState"
export {
  createTasksRepository,
  type OrganizerTask,
  type TaskInput,
  type TaskPatch,
  type TasksRepository,
} from "./tasks"
export { MAX_DURATION_MIN, type TimedFilter } from "./timedItems"
