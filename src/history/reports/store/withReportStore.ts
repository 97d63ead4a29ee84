import { getPlatformKind } from "@/core/platform"
import {
  createConnectionAdapter,
  createNativeDb,
  createSqlExecutor,
  getSqliteConnectionManager,
  initWebSqlite,
  isLocalSqliteAvailable,
  makeWebOnCommit,
  type NativeDbDeps,
} from "@/core/sqlite"
import type { ExpertScope } from "../model/scope"
import { EXPERT_MIGRATIONS } from "./migrations"
import { ExpertReportRepository } from "./repository"

const NAME = "experts"

export interface ExpertReportStoreDeps {
  available: () => boolean
  deps: () => Promise<NativeDbDeps>
}

const expertsDatabase = createNativeDb({ name: NAME, migrations: EXPERT_MIGRATIONS })

const PLATFORM: ExpertReportStoreDeps = {
  available: isLocalSqliteAvailable,
  async deps() {
    if (getPlatformKind() !== "web") {
      return {
        sqlite: await getSqliteConnectionManager(),
        native: true,
        makeExecutor: (connection) => createSqlExecutor(createConnectionAdapter(connection)),
      }
    }
    const sqlite = await initWebSqlite()
    const onCommit = makeWebOnCommit(sqlite, NAME)
    return {
      sqlite,
      native: false,
      makeExecutor: (connection) =>
        createSqlExecutor(createConnectionAdapter(connection, onCommit)),
    }
  },
}

/** Opens the reports of a scope for one piece of work. */
export async function withReportStore<Result>(
  scope: ExpertScope,
  work: (reports: ExpertReportRepository) => Promise<Result>,
  { available, deps }: ExpertReportStoreDeps = PLATFORM,
): Promise<Result> {
  if (!available()) throw new Error("EXPERTS_LOCAL_UNAVAILABLE")
  const db = await expertsDatabase.acquire(await deps())
  try {
    if (typeof db.exclusive !== "function") throw new Error("EXPERTS_EXCLUSIVE_EXECUTOR_REQUIRED")
    return await work(new ExpertReportRepository(db, scope))
  } finally {
    await expertsDatabase.release()
  }
}
