/*
 * Keeps a short record of how the latest on-device turns ended, in memory only, so a restart
 * empties it. Each entry is rebuilt from checked values and frozen before it is stored.
 */
import { isIssuedToolCatalog, type LocalToolCatalog } from "@/assistant/context/tools"
import { presentAiError } from "@/assistant/service/errors"

const KEPT = 200
const GATE_DECISIONS = ["ALLOWED", "REJECTED", "PROPOSED", "CLARIFICATION", "DUPLICATE"] as const
const OUTCOMES = ["OK", "ERROR", "CANCELLED"] as const

/** What an on-device answer took and how it ended: never a word of it. */
export interface LocalRunLogEntry {
  readonly durationMs: number
  readonly errorCode: string | null
  readonly gateDecision: (typeof GATE_DECISIONS)[number] | null
  readonly outcome: (typeof OUTCOMES)[number]
  readonly toolName: string | null
}

const entries: LocalRunLogEntry[] = []

/**
 * Hands out the live array, so a list read earlier changes with later turns.
 */
export const readRunLog = (): readonly LocalRunLogEntry[] => entries

/** Lets only known words in, so that no text of a conversation can pass for one. */
export function appendRunLog(
  entry: Partial<Record<keyof LocalRunLogEntry, unknown>> & { catalog?: LocalToolCatalog },
): void {
  const { durationMs, errorCode, gateDecision, outcome, toolName, catalog } = entry
  // A tool name is kept only if an issued catalog offers it; otherwise null is stored.
  const isOffered =
    isIssuedToolCatalog(catalog) && catalog?.tools.some(({ name }) => name === toolName)
  entries.push(
    Object.freeze({
      durationMs: Number.isFinite(durationMs) ? Math.max(0, durationMs as number) : 0,
      errorCode: presentAiError(errorCode).rawCode || null,
      gateDecision: GATE_DECISIONS.find((known) => known === gateDecision) ?? null,
      outcome: OUTCOMES.find((known) => known === outcome) ?? "ERROR",
      toolName: isOffered ? (toolName as string) : null,
    }),
  )
  // With 201 entries the oldest one goes; below 200 the count is negative and splice removes
  // nothing.
  entries.splice(0, entries.length - KEPT)
}

/**
 * A code in text form wins over the message; an error that is null or undefined gives null.
 */
export function errorCodeOf(error: unknown): string | null {
  const { code, message } = (error ?? {}) as { code?: unknown; message?: unknown }
  return [code, message].find((text): text is string => typeof text === "string") ?? null
}
