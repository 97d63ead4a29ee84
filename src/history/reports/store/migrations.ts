import type { Migration } from "@/core/sqlite"

export const EXPERT_MIGRATIONS: Migration[] = [
  {
    version: 1,
    async up(db) {
      await db.run(`
        CREATE TABLE expert_reports (
          id TEXT NOT NULL,
          principal_id TEXT NOT NULL,
          workspace_id TEXT NOT NULL,
          expert_id TEXT NOT NULL,
          area_id TEXT,
          created_at TEXT NOT NULL,
          verdict TEXT NOT NULL,
          report_json TEXT NOT NULL,
          PRIMARY KEY (principal_id, workspace_id, id)
        )`)
      await db.run(`
        CREATE INDEX idx_expert_reports_scope_created
          ON expert_reports (principal_id, workspace_id, created_at)`)
      await db.run(`
        CREATE TABLE area_targets (
          principal_id TEXT NOT NULL,
          workspace_id TEXT NOT NULL,
          area_id TEXT NOT NULL,
          targets_json TEXT NOT NULL,
          updated_at TEXT NOT NULL,
          PRIMARY KEY (principal_id, workspace_id, area_id)
        )`)
    },
  },
]
