import { logger } from "@/core/log"
import { useAuthStore } from "@/core/session"
import {
  cancelAllOrganizerNotifications,
  organizerNotificationId,
  pendingOrganizerNotificationIds,
  type ReminderNotificationsPort,
} from "@/organizer/data/notifications"
import type { OrganizerReminder } from "@/organizer/data/records"
import { bumpOrganizerVersion } from "@/organizer/data/runtime"
import { isRealInstant, parseCanonicalInstant } from "@/organizer/data/scope"
import type { OrganizerStore } from "@/organizer/data/store"
import { useRemindersRevokedStore } from "./revoked"

export interface RemindersEnv {
  port(): ReminderNotificationsPort | null
  ensureChannel(): Promise<void>
  repos(): Promise<OrganizerStore | null>
  text(itemTitle: string | null): { title: string; body: string }
  now(): Date
  onResume(listener: () => void): () => void
}

/** Android refuses an app more than 500 alarms; each pass moves this window on. */
const SCHEDULED_AT_MOST = 400
/** The phone chooses the moment, and holds a reminder until then. */
const LATE_AT_MOST_MS = 60 * 60_000

export async function disableReminders(
  store: OrganizerStore,
  port: ReminderNotificationsPort,
): Promise<void> {
  await store.preferences.set("reminders_enabled", false)
  await cancelAllOrganizerNotifications(port)
}

async function runReminderPass(env: RemindersEnv): Promise<void> {
  const port = env.port()
  if (!port) return
  const store = await env.repos()
  if (!store) {
    // Whose session ended before their organizer was open has never left it.
    if (!useAuthStore.getState().user) await cancelAllOrganizerNotifications(port)
    return
  }
  // In turn with the writes: halfway through a restore, reminders would seem to be off.
  const enabled = await store.transaction((tx) => store.preferences.get("reminders_enabled", tx))
  if (!enabled) {
    return cancelAllOrganizerNotifications(port)
  }
  if ((await port.permission()) !== "granted") {
    await disableReminders(store, port)
    useRemindersRevokedStore.getState().setRevoked(true)
    return bumpOrganizerVersion()
  }
  await env.ensureChannel()
  if (await store.reminders.alignWithItems()) bumpOrganizerVersion()
  await syncReminderNotifications(env, store, port)
}

/** Brings the phone's scheduled notifications in line with the reminders. */
async function syncReminderNotifications(
  env: RemindersEnv,
  store: OrganizerStore,
  port: ReminderNotificationsPort,
): Promise<void> {
  const pending = await pendingOrganizerNotificationIds(port)
  const now = env.now()
  const { late, next } = await store.transaction(async (tx) => {
    await store.reminders.reopenEarly(now, tx)
    const due = await store.reminders.listDue(now, tx)
    await store.reminders.markNotified(
      due.map(({ native_id }) => native_id),
      now,
      tx,
    )
    // The phone refuses all of them for one whose time can't be.
    const real = (await store.reminders.list(tx)).filter(({ fire_at }) => isRealInstant(fire_at))
    const late = real.filter(({ fire_at }) => {
      const lateBy = now.getTime() - parseCanonicalInstant(fire_at).getTime()
      return lateBy >= 0 && lateBy < LATE_AT_MOST_MS
    })
    const waiting = real.filter(({ notified_at }) => !notified_at)
    return { late: [...due, ...late], next: waiting.slice(0, SCHEDULED_AT_MOST) }
  })
  const titleOf = await readTitles(store, now)

  // From here on nothing waits for the database, which would notice that another user signed in.
  if (!store.isCurrent()) return
  const kept = new Set(
    [...late, ...next].map(({ native_id }) => organizerNotificationId(native_id)),
  )
  await port.cancel(pending.filter((id) => !kept.has(id)))
  if (next.length === 0 || !store.isCurrent()) return
  await port.schedule(
    next.map((reminder) => ({
      id: organizerNotificationId(reminder.native_id),
      at: parseCanonicalInstant(reminder.fire_at),
      ...env.text(titleOf(reminder)),
    })),
  )
}

async function readTitles(
  store: OrganizerStore,
  from: Date,
): Promise<(reminder: OrganizerReminder) => string | null> {
  if (!(await store.preferences.get("reminders_show_title"))) return () => null
  const open = { from, completed: false }
  const titles = new Map([
    ...(await store.tasks.list(open)).map(({ id, name }) => [`task:${id}`, name] as const),
    ...(await store.events.list(open)).map(
      ({ id, description }) => [`event:${id}`, description] as const,
    ),
  ])
  return ({ kind, item_id }) => titles.get(`${kind}:${item_id}`) ?? null
}

let running: Promise<unknown> | null = null
let again = false

/**
 * Asked for during a pass, however often, it causes exactly one more. Gives what the last one failed
 * with, or null.
 */
export function syncReminders(env: RemindersEnv): Promise<unknown> {
  again = true
  running ??= runPasses(env)
  return running
}

async function runPasses(env: RemindersEnv): Promise<unknown> {
  let failure: unknown = null
  while (again) {
    again = false
    failure = await runReminderPass(env).then(
      () => null,
      (error) => {
        logger.warn("[organizer] sincronizar recordatorios falló", error)
        return error
      },
    )
  }
  // At once: a request between here and the promise's end would otherwise be lost.
  running = null
  return failure
}
