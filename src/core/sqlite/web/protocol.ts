import type { SqlRow, SqlValue } from "../types"

export interface WebSqlRequest {
  id: number
  db: string
  kind: "open" | "execute" | "query" | "close" | "delete" | "exists"
  sql?: string
  values?: SqlValue[]
}

/** Told whenever the page appears or disappears; there is no answer. */
export interface WebSqlPresence {
  isSeen: boolean
}

export type WebSqlAnswer =
  | { id: number; ok: true; rows?: SqlRow[]; exists?: boolean }
  | { id: number; ok: false; message: string }
