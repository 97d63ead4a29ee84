import type { SignedInIdentity } from "@/core/session"
import type { SqlExecutor, SqlRow, SqlValue } from "@/core/sqlite"
import type { ActivityEvent, ActivityFilterOptions, ActivityQuery, ActivityRecord } from "./types"

const INSERT =
  "INSERT INTO activity_events (tenant_id, user_id, event_type, occurred_at, screen_id, device_id, control_id) VALUES (?, ?, ?, ?, ?, ?, ?)"

const COLUMNS = "id, tenant_id, user_id, event_type, occurred_at, screen_id, device_id, control_id"

const FILTER_OPTIONS = ["screen", "device", "control"]
  .map(
    (kind) =>
      `SELECT '${kind}' AS kind, ${kind}_id AS value FROM activity_events WHERE tenant_id = ? AND user_id = ? AND ${kind}_id IS NOT NULL`,
  )
  .join(" UNION ")

export class ActivityRepository {
  readonly #db: SqlExecutor
  readonly #scope: [tenantId: string, userId: string]
  readonly #isCurrent: () => boolean
  readonly #now: () => Date

  constructor(
    db: SqlExecutor,
    identity: SignedInIdentity,
    isCurrent: () => boolean,
    now: () => Date = () => new Date(),
  ) {
    if (!identity.tenantId || !identity.userId) {
      throw new Error("Activity requires a tenant and user identity")
    }
    this.#db = db
    this.#scope = [identity.tenantId, identity.userId]
    this.#isCurrent = isCurrent
    this.#now = now
  }

  async record(events: readonly ActivityEvent[]): Promise<void> {
    this.#assertCurrent()
    if (events.length === 0) return
    const occurredAt = this.#now().toISOString()
    await this.#db.transaction(async (tx) => {
      for (const { eventType, screenId, deviceId, controlId } of events) {
        this.#assertCurrent()
        const ids = [screenId ?? null, deviceId ?? null, controlId ?? null]
        await tx.run(INSERT, [...this.#scope, eventType, occurredAt, ...ids])
      }
    })
  }

  async list(query: ActivityQuery = {}): Promise<ActivityRecord[]> {
    this.#assertCurrent()
    const { limit = 20, before } = query
    if (!Number.isInteger(limit) || limit < 1 || limit > 100) {
      throw new RangeError("Activity page size must be an integer between 1 and 100")
    }
    if (before && (!Number.isInteger(before.id) || before.id < 1)) {
      throw new RangeError("Activity cursor id must be a positive integer")
    }

    const conditions = ["tenant_id = ?", "user_id = ?"]
    const values: SqlValue[] = [...this.#scope]
    for (const [column, id] of [
      ["screen_id", query.screenId],
      ["device_id", query.deviceId],
      ["control_id", query.controlId],
    ] as const) {
      if (id === undefined) continue
      conditions.push(id === null ? `${column} IS NULL` : `${column} = ?`)
      if (id !== null) values.push(id)
    }
    if (before) {
      conditions.push("(occurred_at < ? OR (occurred_at = ? AND id < ?))")
      values.push(before.occurredAt, before.occurredAt, before.id)
    }
    const rows = await this.#db.all(
      `SELECT ${COLUMNS} FROM activity_events WHERE ${conditions.join(" AND ")} ORDER BY occurred_at DESC, id DESC LIMIT ?`,
      [...values, limit],
    )
    return rows.map(activityRowFromSql)
  }

  async listFilterOptions(): Promise<ActivityFilterOptions> {
    this.#assertCurrent()
    const rows = await this.#db.all<{ kind: string; value: unknown }>(
      `${FILTER_OPTIONS} ORDER BY kind, value`,
      [...this.#scope, ...this.#scope, ...this.#scope],
    )
    const valuesOf = (kind: string) =>
      rows.filter((row) => row.kind === kind).map(({ value }) => String(value))
    return {
      screenIds: valuesOf("screen"),
      deviceIds: valuesOf("device"),
      controlIds: valuesOf("control"),
    }
  }

  #assertCurrent(): void {
    if (!this.#isCurrent()) throw new Error("Activity identity changed")
  }
}

function activityRowFromSql(row: SqlRow): ActivityRecord {
  const textOrNull = (value: unknown) => (value == null ? null : String(value))
  return {
    id: Number(row.id),
    tenant_id: String(row.tenant_id),
    user_id: String(row.user_id),
    event_type: String(row.event_type),
    occurred_at: String(row.occurred_at),
    screen_id: textOrNull(row.screen_id),
    device_id: textOrNull(row.device_id),
    control_id: textOrNull(row.control_id),
  }
}
