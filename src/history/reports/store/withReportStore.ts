import {
  createNativeDb,
  isLocalSqliteAvailable,
  type NativeDbDeps,
  platformDbDeps,
  withNativeDb,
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
  deps: () => platformDbDeps(NAME),
}

/** Opens the reports of a scope for one piece of work. */
export async function withReportStore<Result>(
  scope: ExpertScope,
  work: (reports: ExpertReportRepository) => Promise<Result>,
  { available, deps }: ExpertReportStoreDeps = PLATFORM,
): Promise<Result> {
  if (!available()) throw new Error("EXPERTS_LOCAL_UNAVAILABLE")
  return withNativeDb(expertsDatabase, deps, async (db) => {
    if (typeof db.exclusive !== "function") throw new Error("EXPERTS_EXCLUSIVE_EXECUTOR_REQUIRED")
    return work(new ExpertReportRepository(db, scope))
  })
}
