import { type SignedInIdentity, sameIdentity, useAuthStore } from "@/core/session"
import { closeActivityDatabase, openActivityDatabase } from "./database"
import { snapshotActivityIdentity } from "./identity"
import { registerActivityRecorder } from "./recorder"
import { ActivityRepository } from "./repository"
import { ActivityService } from "./service"
import type { ActivityQuery } from "./types"

let started = false
let appOpenedRecorded = false

const activityService = new ActivityService({
  identity: snapshotActivityIdentity,
  async open(identity, isCurrent) {
    const db = await openActivityDatabase()
    try {
      return new ActivityRepository(db, identity, isCurrent)
    } catch (error) {
      await closeActivityDatabase()
      throw error
    }
  },
  close: closeActivityDatabase,
})

export function installActivityService(): () => void {
  const unregister = registerActivityRecorder(async (events) => {
    if (started) await activityService.record(events, snapshotActivityIdentity())
  })
  const unsubscribe = useAuthStore.subscribe(() => {
    if (started) void activityService.syncIdentity()
  })
  return () => {
    unsubscribe()
    unregister()
    void activityService.close()
  }
}

/** Starts the recording; everything reported earlier is dropped. */
export async function recordAppOpened(identity: SignedInIdentity | null): Promise<void> {
  started = true
  await activityService.syncIdentity()
  if (appOpenedRecorded || !identity) return
  if (!sameIdentity(identity, snapshotActivityIdentity())) return
  appOpenedRecorded = true
  await activityService.record([{ eventType: "app_opened" }], identity)
}

export const listActivityEvents = (query?: ActivityQuery) => activityService.list(query)
export const listActivityFilterOptions = () => activityService.listFilterOptions()
