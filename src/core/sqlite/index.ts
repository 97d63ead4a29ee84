export {
  type DesktopSqliteBridge,
  getDesktopSqliteBridge,
  hasSqliteBackend,
  isLocalSqliteAvailable,
  resolveSqliteCapability,
  type SqliteCapability,
} from "./capability"
export { createConnectionAdapter } from "./connectionAdapter"
export { getSqliteConnectionManager } from "./connections"
export { foundBrokenConnections, sqliteConsistencyState } from "./consistency"
export { createSqlExecutor, ExclusiveExpiredError, ExclusiveTimeoutError } from "./executor"
export { runMigrations, SchemaTooNewError } from "./migrations"
export {
  createNativeDb,
  type NativeDbDeps,
  type NativeDbHandle,
  type NativeDbSpec,
} from "./nativeDb"
export { platformDbDeps, withNativeDb } from "./platformDb"
export type {
  Migration,
  SqlAdapter,
  SqlConnection,
  SqlConnectionManager,
  SqlExecutor,
  SqlRow,
  SqlTransaction,
  SqlValue,
} from "./types"
export { initWebSqlite, makeWebOnCommit } from "./web/webSqlite"
