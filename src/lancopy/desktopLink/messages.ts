/*
 * Turns the untyped values that come from the desktop shell into typed ones at run time. Zod
 * schemas do the work: the read functions run them, and the exported types are mostly inferred
 * from them, so check and type can't drift apart. Many fields fall back to an empty value when
 * they are wrong; where a field has no fallback, a bad value fails the object around it. The plain
 * interfaces for an incoming copy have no schema here, so nothing in this module checks their
 * content.
 */
import { z } from "zod"
import { readableList } from "@/core/answers"
import type { AreasRows } from "@/places/database"

/** The kinds of data that a copy may carry. */
export const LAN_DOMAINS = ["areas"] as const
export type LanDomain = (typeof LAN_DOMAINS)[number]

/**
 * The list is widened to plain strings because includes on the literal tuple would refuse an
 * arbitrary string at compile time.
 */
export function isLanDomain(name: string): name is LanDomain {
  return (LAN_DOMAINS as readonly string[]).includes(name)
}

export type AreasCounts = Record<keyof AreasRows, number>

export interface LanCapabilities {
  areas?: { schema: number; userId: string }
}

/**
 * A missing or mistyped field becomes empty text instead of failing its whole object.
 */
const text = z.string().catch("")
const count = z.number().catch(0)
/**
 * The fallback stands on the array, not on its items: a single entry that isn't a string empties
 * the whole list.
 */
const warnings = z.array(z.string()).catch([])

export const readWarnings = (value: unknown): string[] => warnings.parse(value)

const startInfo = z.object({
  qrSvg: text,
  qrTtlMs: count,
  interface: text,
  ip: text,
  port: count,
  prefix: z.number().nullable().catch(null),
})

export type LanStartInfo = z.infer<typeof startInfo>

export const readStartInfo = (value: unknown): LanStartInfo => startInfo.parse(value)

/**
 * An unknown kind has no fallback and fails the whole record; in the receiver status below it then
 * reads as null.
 */
const appliedCopy = z.object({
  kind: z.enum(["apply", "undo", "redo"]),
  session: text,
  appliedAt: text,
  domains: readableList(z.object({ name: z.string(), account: text })),
})

export type LanAppliedCopy = z.infer<typeof appliedCopy>

/**
 * Only available is strict: when it isn't a boolean, reading the status throws. Damage in the
 * other fields ends in their own fallback.
 */
const receiverStatus = z.object({
  available: z.boolean(),
  reconciling: z.boolean().catch(false),
  networks: z
    .object({
      candidates: readableList(z.object({ name: text, address: z.string().min(1) })),
      defaultAddress: z.string().nullable().catch(null),
    })
    .catch({ candidates: [], defaultAddress: null }),
  blocked: z.string().nullable().catch(null),
  lastApplied: appliedCopy.nullable().catch(null),
  boot: z
    .object({ kind: text, phase: text, promoted: z.array(z.string()), session: text })
    .nullable()
    .catch(null),
  undoable: z.array(z.string()).catch([]),
})

export type LanReceiverStatus = z.infer<typeof receiverStatus>

export const readReceiverStatus = (value: unknown): LanReceiverStatus => receiverStatus.parse(value)

/**
 * Without a fallback here, an unknown state fails its event, which is then read as null.
 */
const sessionState = z.enum([
  "accepted",
  "received",
  "applying",
  "cancelled",
  "rejected",
  "expired",
  "failed",
])

export type LanSessionState = z.infer<typeof sessionState>

const receiverEvent = z.discriminatedUnion("type", [
  z.object({
    type: z.literal("paired"),
    sas: z.string(),
    device: text,
    desktop: z.object({ warnings }).catch({ warnings: [] }),
  }),
  z.object({ type: z.literal("manifest"), files: count }),
  z.object({ type: z.literal("progress"), files: count, totalFiles: count, bytes: count }),
  z.object({
    type: z.literal("state"),
    state: sessionState,
    reason: z.string().optional().catch(undefined),
  }),
  z.object({ type: z.literal("stopped") }),
])

export type LanReceiverEvent = z.infer<typeof receiverEvent>

/** Null for what a newer shell may tell. */
export const readReceiverEvent = (value: unknown): LanReceiverEvent | null =>
  receiverEvent.safeParse(value).data ?? null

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

/**
 * Strict at the top: a value without a tasks field of the right shape throws.
 */
const cleanup = z.object({
  tasks: readableList(
    z.object({ paths: z.array(z.string()), session: z.string(), domain: z.string() }),
  ),
})

export const readCleanup = (value: unknown) => cleanup.parse(value)

/**
 * The token can be reached only after confirmed has been checked.
 */
export type LanConfirmation = { confirmed: false } | { confirmed: true; token: string }
