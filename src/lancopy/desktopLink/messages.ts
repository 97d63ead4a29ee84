import type { AreasRows } from "@/places/database"

/** The kinds of data that a copy may carry. */
export const LAN_DOMAINS = ["areas"] as const
export type LanDomain = (typeof LAN_DOMAINS)[number]

export function isLanDomain(name: string): name is LanDomain {
  return (LAN_DOMAINS as readonly string[]).includes(name)
}

export type AreasCounts = Record<keyof AreasRows, number>

export interface LanCapabilities {
  areas?: { schema: number; userId: string }
}

export interface LanStartInfo {
  qrSvg: string
  qrTtlMs: number
  interface: string
  ip: string
  port: number
  prefix: number | null
}

export interface LanAppliedCopy {
  kind: "apply" | "undo" | "redo"
  session: string
  appliedAt: string
  domains: { name: string; account: string }[]
}

export interface LanReceiverStatus {
  available: boolean
  reconciling: boolean
  networks: { candidates: { name: string; address: string }[]; defaultAddress: string | null }
  blocked: string | null
  lastApplied: LanAppliedCopy | null
  boot: { kind: string; phase: string; promoted: string[]; session: string } | null
  undoable: string[]
}

export type LanReceiverEvent =
  | { type: "paired"; sas: string; device: string; desktop: { warnings?: string[] } }
  | { type: "manifest"; files: number }
  | { type: "progress"; files: number; totalFiles: number; bytes: number }
  | { type: "state"; state: LanSessionState; reason?: string }
  | { type: "stopped" }

export type LanSessionState =
  "accepted" | "received" | "applying" | "cancelled" | "rejected" | "expired" | "failed"

export interface LanIncomingFile {
  roomId?: string
  path: string
  missing: boolean
  sha256: string | null
  size: number | null
}

export interface LanIncomingDomain {
  schema: number
  counts: AreasCounts
  data: { sha256: string; size: number }
  files: LanIncomingFile[]
}

export interface LanIncomingSummary {
  sessionId: string
  source: { app: string; platform: string }
  createdAt: string
  warnings: string[]
  domains: { areas?: LanIncomingDomain }
}

export interface LanMediaIntent {
  path: string
  sha256: string
  /** The file was there with this content before the copy. */
  preexisting: boolean
}

export interface LanCleanupTask {
  paths: string[]
  session: string
  domain: string
}

export type LanConfirmation = { confirmed: false } | { confirmed: true; token: string }
