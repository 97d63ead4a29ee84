import { getPlatformKind } from "@/core/platform"
import { createNativeDb, type Migration, platformDbDeps, type SqlExecutor } from "@/core/sqlite"

export const ACTIVITY_MIGRATIONS: Migration[] = [
  {
    version: 1,
    async up(db) {
      await db.run(`
        CREATE TABLE IF NOT EXISTS activity_events (
          id INTEGER PRIMARY KEY,
          tenant_id TEXT NOT NULL,
          user_id TEXT NOT NULL,
          event_type TEXT NOT NULL
            CHECK (event_type IN ('app_opened', 'screen_viewed', 'control_touched')),
          occurred_at TEXT NOT NULL,
          screen_id TEXT,
          device_id TEXT,
          control_id TEXT
        )`)
      await db.run(`
        CREATE INDEX IF NOT EXISTS idx_activity_events_scope_time
          ON activity_events (tenant_id, user_id, occurred_at DESC, id DESC)`)
    },
  },
]

const activityDatabase = createNativeDb({ name: "activity", migrations: ACTIVITY_MIGRATIONS })

export async function openActivityDatabase(): Promise<SqlExecutor> {
  if (getPlatformKind() !== "native") {
    throw new Error("Activity SQLite is enabled only in the Android app")
  }
  return activityDatabase.acquire(await platformDbDeps("activity"))
}

export const closeActivityDatabase = () => activityDatabase.release()
