import type { SqlAdapter, SqlConnection } from "./types"

export function createConnectionAdapter(
  connection: SqlConnection,
  onCommit?: () => Promise<void>,
): SqlAdapter {
  // Without the flag, the phone wraps every statement in a transaction of its own.
  return {
    async execute(sql) {
      await connection.execute(sql, false)
    },
    async run(sql, params) {
      await connection.run(sql, params, false)
    },
    query: async (sql, params) => (await connection.query(sql, params)).values ?? [],
    onCommit,
  }
}
