import { useAuthStore } from "@/core/session"
import {
  bumpOrganizerVersion,
  useOrganizerStatusStore,
  useOrganizerVersionStore,
} from "@/organizer/data/runtime"
import { disableReminders, type RemindersEnv, syncReminders } from "./reminderPass"
import { remindersEnv } from "./remindersEnv"
import { useRemindersRevokedStore } from "./revoked"

export function installRemindersScheduler(env: RemindersEnv): () => void {
  const sync = () => {
    const isOpen = useOrganizerStatusStore.getState().status.kind === "open"
    if (isOpen || !useAuthStore.getState().user) void syncReminders(env)
  }
  const stops = [
    useOrganizerStatusStore.subscribe(sync),
    useOrganizerVersionStore.subscribe(sync),
    env.onResume(sync),
  ]
  sync()
  return () => {
    for (const stop of stops) stop()
  }
}

export type RemindersChange = "unavailable" | "permission-denied" | "enabled" | "disabled"

export async function setOrganizerReminders(
  enabled: boolean,
  env: RemindersEnv = remindersEnv,
): Promise<RemindersChange> {
  const port = env.port()
  const store = port && (await env.repos())
  if (!store) return "unavailable"
  if (!enabled) {
    await disableReminders(store, port)
    bumpOrganizerVersion()
    return "disabled"
  }
  await env.ensureChannel()
  const allowed =
    (await port.permission()) === "granted" || (await port.requestPermission()) === "granted"
  if (!allowed) return "permission-denied"
  await store.preferences.set("reminders_enabled", true)
  useRemindersRevokedStore.getState().setRevoked(false)
  const failure = await syncReminders(env)
  if (failure) {
    // Reminders that the phone didn't take aren't on.
    await store.preferences.set("reminders_enabled", false)
    bumpOrganizerVersion()
    throw failure
  }
  bumpOrganizerVersion()
  return "enabled"
}
