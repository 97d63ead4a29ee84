import { getPlatformKind, type PlatformKind } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import {
  getSqliteConnectionManager,
  hasSqliteBackend,
  initWebSqlite,
  makeWebOnCommit,
  type SqlConnectionManager,
} from "@/core/sqlite"

export interface AreasOpenEnv {
  target: PlatformKind
  pluginAvailable: boolean
  nativeSqlite: () => Promise<SqlConnectionManager>
  webSqlite: () => Promise<{
    sqlite: SqlConnectionManager
    onCommit: (name: string) => () => Promise<void>
  }>
}

export function currentUserId(): string | null {
  return useAuthStore.getState().user?.id ?? null
}

export function currentAreasEnv(): AreasOpenEnv {
  const target = getPlatformKind()
  return {
    target,
    pluginAvailable: hasSqliteBackend(target),
    nativeSqlite: getSqliteConnectionManager,
    webSqlite: async () => {
      const sqlite = await initWebSqlite()
      return { sqlite, onCommit: (name) => makeWebOnCommit(sqlite, name) }
    },
  }
}
