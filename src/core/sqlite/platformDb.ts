import { getPlatformKind } from "@/core/platform"
import { createConnectionAdapter } from "./connectionAdapter"
import { getSqliteConnectionManager } from "./connections"
import { createSqlExecutor } from "./executor"
import type { NativeDbDeps, NativeDbHandle } from "./nativeDb"
import type { SqlExecutor } from "./types"
import { initWebSqlite, makeWebOnCommit } from "./web/webSqlite"

/** What a database of this name stands on: the phone's plugin, the desktop's bridge or the browser. */
export async function platformDbDeps(name: string): Promise<NativeDbDeps> {
  const isWeb = getPlatformKind() === "web"
  const sqlite = isWeb ? await initWebSqlite() : await getSqliteConnectionManager()
  const onCommit = isWeb ? makeWebOnCommit(sqlite, name) : undefined
  return {
    sqlite,
    native: !isWeb,
    makeExecutor: (connection) => createSqlExecutor(createConnectionAdapter(connection, onCommit)),
  }
}

/** Opens the database for one piece of work, or shares it with whoever has it open. */
export async function withNativeDb<T>(
  handle: NativeDbHandle,
  deps: () => Promise<NativeDbDeps>,
  work: (db: SqlExecutor) => Promise<T>,
): Promise<T> {
  const db = await handle.acquire(await deps())
  try {
    return await work(db)
  } finally {
    await handle.release()
  }
}
