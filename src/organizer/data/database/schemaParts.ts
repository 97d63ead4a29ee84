/**
 * Builds the column and key fragments that both schema versions share; instants are text of one
 * fixed width in UTC, such as 2025-02-01T09:00:00.000000Z, so sorting them as text sorts them by
 * time.
 */
const DIGITS = (count: number) => "[0-9]".repeat(count)
const INSTANT_GLOB = `'${DIGITS(4)}-${DIGITS(2)}-${DIGITS(2)}T${DIGITS(2)}:${DIGITS(2)}:${DIGITS(2)}.${DIGITS(6)}Z'`

export const instant = (column: string) =>
  `${column} TEXT NOT NULL CHECK (${column} GLOB ${INSTANT_GLOB})`

/**
 * Null has its own branch to show that it is allowed; any other value must have the full shape.
 */
export const instantOrNull = (column: string) =>
  `${column} TEXT CHECK (${column} IS NULL OR ${column} GLOB ${INSTANT_GLOB})`

export const SCOPE_COLUMNS = "principal_id TEXT NOT NULL, workspace_id TEXT NOT NULL"

/**
 * Names no parent columns, so SQLite takes the primary key of scopes, in the same order.
 */
export const OF_SCOPE =
  "FOREIGN KEY (principal_id, workspace_id) REFERENCES scopes ON DELETE CASCADE"
