import type { SqlExecutor } from "@/core/sqlite"
import type { ExpertReport } from "../model/report"
import { type ExpertScope, isSameScope, makeExpertScope } from "../model/scope"

const KEPT_REPORTS = 500
const OWN = "principal_id = ? AND workspace_id = ?"
const NEWEST_FIRST = "ORDER BY created_at DESC, id DESC LIMIT ?"

interface ReportFilter {
  expertId?: string
  areaId?: string
  limit?: number
}

/** The reports of one scope; nobody else's can be reached through it. */
export class ExpertReportRepository {
  readonly scope: ExpertScope
  readonly #db: SqlExecutor
  readonly #own: [principalId: string, workspaceId: string]

  constructor(db: SqlExecutor, scope: ExpertScope) {
    this.scope = makeExpertScope(scope.principalId, scope.workspaceId)
    this.#db = db
    this.#own = [this.scope.principalId, this.scope.workspaceId]
  }

  async save(report: ExpertReport): Promise<void> {
    if (!isSameScope(report.scope, this.scope)) throw new Error("EXPERTS_SCOPE_MISMATCH")
    const { id, expertId, context, createdAt, verdict } = report
    await this.#db.transaction(async (tx) => {
      await tx.run(
        `INSERT INTO expert_reports
          (id, principal_id, workspace_id, expert_id, area_id, created_at, verdict, report_json)
          VALUES (?, ?, ?, ?, ?, ?, ?, ?)`,
        [id, ...this.#own, expertId, context.areaId, createdAt, verdict, JSON.stringify(report)],
      )
      await tx.run(
        `DELETE FROM expert_reports WHERE ${OWN} AND id NOT IN
          (SELECT id FROM expert_reports WHERE ${OWN} ${NEWEST_FIRST})`,
        [...this.#own, ...this.#own, KEPT_REPORTS],
      )
    })
  }

  async list(filter: ReportFilter = {}): Promise<ExpertReport[]> {
    const { expertId, areaId, limit = KEPT_REPORTS } = filter
    const matches = [
      { column: "expert_id", value: expertId },
      { column: "area_id", value: areaId },
    ].flatMap(({ column, value }) => (value === undefined ? [] : [{ column, value }]))
    const rows = await this.#db.all<{ report_json: string }>(
      `SELECT report_json FROM expert_reports
        WHERE ${[OWN, ...matches.map(({ column }) => `${column} = ?`)].join(" AND ")}
        ${NEWEST_FIRST}`,
      [...this.#own, ...matches.map(({ value }) => value), limit],
    )
    return rows.map((row) => JSON.parse(row.report_json))
  }

  async remove(id: string): Promise<void> {
    await this.#db.run(`DELETE FROM expert_reports WHERE ${OWN} AND id = ?`, [...this.#own, id])
  }

  async clear(): Promise<void> {
    await this.#db.run(`DELETE FROM expert_reports WHERE ${OWN}`, this.#own)
  }
}
