export type SqlValue = string | number | null | Uint8Array
export type SqlRow = Record<string, unknown>

/** What the statements of one database run on, whatever host stands behind it. */
export interface SqlAdapter {
  execute(sql: string): Promise<void>
  run(sql: string, params: SqlValue[]): Promise<void>
  query(sql: string, params: SqlValue[]): Promise<SqlRow[]>
  onCommit?(): Promise<void>
}

interface SqlStatements {
  run(sql: string, params?: readonly SqlValue[]): Promise<void>
  all<Row = SqlRow>(sql: string, params?: readonly SqlValue[]): Promise<Row[]>
  transaction<T>(work: (tx: SqlTransaction) => Promise<T>): Promise<T>
}

export type SqlTransaction = SqlStatements

export interface SqlExecutor extends SqlStatements {
  exclusive<T>(work: (tx: SqlTransaction) => Promise<T>, options: { timeoutMs: number }): Promise<T>
}

export interface Migration {
  version: number
  up(db: SqlTransaction): Promise<void>
}

export interface SqlConnection {
  open(): Promise<void>
  execute(statements: string, transaction?: boolean): Promise<unknown>
  run(statement: string, values?: SqlValue[], transaction?: boolean): Promise<unknown>
  query(statement: string, values?: SqlValue[]): Promise<{ values?: SqlRow[] }>
  delete?(): Promise<void>
}

export interface SqlConnectionManager {
  checkConnectionsConsistency(): Promise<{ result?: boolean }>
  isConnection(name: string, readonly?: boolean): Promise<{ result?: boolean }>
  isDatabase(name: string): Promise<{ result?: boolean }>
  retrieveConnection(name: string, readonly?: boolean): Promise<SqlConnection>
  createConnection(
    name: string,
    encrypted: boolean,
    mode: string,
    version: number,
    readonly: boolean,
  ): Promise<SqlConnection>
  closeConnection(name: string, readonly?: boolean): Promise<void>
}
