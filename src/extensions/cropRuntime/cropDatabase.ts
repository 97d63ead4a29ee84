import { getPlatformKind } from "@/core/platform"
import {
  createConnectionAdapter,
  createNativeDb,
  createSqlExecutor,
  getSqliteConnectionManager,
  initWebSqlite,
  makeWebOnCommit,
  type NativeDbDeps,
} from "@/core/sqlite"

const CROP_DB_NAME = "ombricrop_local"

/** The module brings the tables, and the migrations that make them. */
export const cropDatabase = createNativeDb({ name: CROP_DB_NAME })

export async function openCropSqliteDeps(): Promise<NativeDbDeps> {
  const native = getPlatformKind() !== "web"
  const sqlite = await (native ? getSqliteConnectionManager() : initWebSqlite())
  const onCommit = native ? undefined : makeWebOnCommit(sqlite, CROP_DB_NAME)
  return {
    sqlite,
    native,
    makeExecutor: (connection) => createSqlExecutor(createConnectionAdapter(connection, onCommit)),
  }
}
