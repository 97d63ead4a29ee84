export { remindersEnv } from "./remindersEnv"
export { useRemindersRevokedStore } from "./revoked"
export { installRemindersScheduler, type RemindersChange, setOrganizerReminders } from "./scheduler"
