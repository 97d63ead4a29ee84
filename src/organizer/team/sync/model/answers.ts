import { z } from "zod"
import { readableList } from "@/core/answers"
import type {
  TeamCacheEntry,
  TeamRevokeCode,
  UnshareableReason,
} from "@/organizer/data/teamRecords"

/** What became of a request. */
export type TeamAnswer =
  | { kind: "response"; response: { status: number; body: unknown } }
  /** No answer arrived: the request may have been carried out all the same. */
  | { kind: "network" }

export type TeamOpOutcome =
  | { kind: "ok"; revision: number | null }
  | { kind: "revoke"; reason: TeamRevokeCode }
  | { kind: "conflict"; conflictId: string }
  | { kind: "unshareable"; reason: UnshareableReason }
  | {
      kind:
        | "retry"
        | "pause"
        | "item_deleted"
        | "conflict_resolved"
        | "not_owner"
        | "key_reuse"
        | "drop"
    }

export type TeamReadOutcome =
  | { kind: "ok"; body: unknown }
  | { kind: "revoke"; reason: TeamRevokeCode }
  | { kind: "retry" | "pause" | "cursor_ahead" }

const REVOKE_CODES: readonly string[] = [
  "team_disabled",
  "consent_inactive",
  "consent_revoked",
] satisfies TeamRevokeCode[]

const id = z.string().min(1)

const refusal = z.object({
  detail: z.object({ code: z.string(), conflict_id: id.optional().catch(undefined) }),
})

function detailOf(body: unknown): { code?: string; conflict_id?: string | undefined } {
  return refusal.safeParse(body).data?.detail ?? {}
}

function revokeCode(status: number, code: string | undefined): TeamRevokeCode | null {
  return status === 403 && code !== undefined && REVOKE_CODES.includes(code)
    ? (code as TeamRevokeCode)
    : null
}

export function classifyTeamOpResponse(answer: TeamAnswer): TeamOpOutcome {
  if (answer.kind === "network") return { kind: "retry" }
  const { status, body } = answer.response
  if (status === 200) {
    return {
      kind: "ok",
      revision: z.object({ revision: z.int().min(1) }).safeParse(body).data?.revision ?? null,
    }
  }
  const { code, conflict_id } = detailOf(body)
  const reason = revokeCode(status, code)
  if (reason) return { kind: "revoke", reason }
  switch (`${status} ${code}`) {
    case "409 conflict":
      return conflict_id === undefined
        ? { kind: "retry" }
        : { kind: "conflict", conflictId: conflict_id }
    case "409 item_deleted":
      return { kind: "item_deleted" }
    case "409 conflict_resolved":
      return { kind: "conflict_resolved" }
    case "403 not_owner":
      return { kind: "not_owner" }
    case "422 idempotency_key_reuse":
      return { kind: "key_reuse" }
    case "422 invalid_payload":
      return { kind: "unshareable", reason: "invalid_payload" }
    case "422 kind_mismatch":
      return { kind: "unshareable", reason: "kind_mismatch" }
    case "422 quota_exceeded":
      return { kind: "retry" }
  }
  if (status === 401) return { kind: "pause" }
  return { kind: [403, 408, 429].includes(status) || status >= 500 ? "retry" : "drop" }
}

export function classifyTeamReadResponse(answer: TeamAnswer): TeamReadOutcome {
  if (answer.kind === "network") return { kind: "retry" }
  const { status, body } = answer.response
  if (status === 200) return { kind: "ok", body }
  const { code } = detailOf(body)
  const reason = revokeCode(status, code)
  if (reason) return { kind: "revoke", reason }
  if (status === 401) return { kind: "pause" }
  return { kind: status === 409 && code === "cursor_ahead" ? "cursor_ahead" : "retry" }
}

export interface TeamServerStatus {
  tenantEnabled: boolean
  /** The service holds a consent of this user. */
  active: boolean
  generation: number
}

const statusBody = z.object({
  tenant_enabled: z.boolean(),
  consent: z.object({ active: z.boolean(), generation: z.number() }),
})

/** Null when nobody knows. */
export function readStatusAnswer(answer: TeamAnswer): TeamServerStatus | "unauthorized" | null {
  if (answer.kind === "network") return null
  if (answer.response.status === 401) return "unauthorized"
  const { data } = statusBody.safeParse(answer.response.body)
  if (answer.response.status !== 200 || !data) return null
  return { tenantEnabled: data.tenant_enabled, ...data.consent }
}

export type ConsentRefusal = "unavailable" | "unauthorized" | "tenant_disabled" | "notice_outdated"

const consentBody = z.object({ active: z.literal(true), generation: z.int().min(0) })

export function readConsentAnswer(answer: TeamAnswer): ConsentRefusal | { generation: number } {
  if (answer.kind === "network") return "unavailable"
  const { status, body } = answer.response
  const { code } = detailOf(body)
  if (status === 401) return "unauthorized"
  if (status === 403 && code === "team_disabled") return "tenant_disabled"
  if (status === 422 && code === "notice_outdated") return "notice_outdated"
  return (status === 200 && consentBody.safeParse(body).data) || "unavailable"
}

/** Stored as its text; what can't be written as one can't be read either. */
function asJson(value: unknown, context: z.RefinementCtx): string {
  try {
    return JSON.stringify(value ?? {})
  } catch {
    context.addIssue("not JSON")
    return z.NEVER
  }
}
const json = z.unknown().optional().transform(asJson)

const changeItem = z
  .object({
    item_id: id,
    kind: z.enum(["task", "event", "note"]),
    owner_user_id: id,
    revision: z.int().min(1),
    seq: z.int().min(1),
    deleted: z.boolean(),
    payload: z.record(z.string(), z.unknown()).transform(asJson).nullish(),
  })
  .refine(({ deleted, payload }) => deleted === !payload)
  .transform(
    (item): TeamCacheEntry => ({
      teamItemId: item.item_id,
      kind: item.kind,
      ownerUserId: item.owner_user_id,
      revision: item.revision,
      seq: item.seq,
      deleted: item.deleted,
      payload: item.payload ?? null,
    }),
  )

const changesBody = z
  .object({
    items: readableList(changeItem),
    next_cursor: z.int().min(0),
    has_more: z.unknown(),
  })
  .transform((page) => ({
    entries: page.items,
    cursor: page.next_cursor,
    hasMore: page.has_more === true,
  }))

/** Without the entries that nobody can read: asked for again and again, one would hold up the rest for good. */
export const readChangesPage = (body: unknown) => changesBody.safeParse(body).data ?? null

const conflict = z
  .object({ conflict_id: id, item_id: id, server_payload: json, incoming_payload: json })
  .transform((conflict) => ({
    conflictId: conflict.conflict_id,
    teamItemId: conflict.item_id,
    serverPayload: conflict.server_payload,
    incomingPayload: conflict.incoming_payload,
  }))

const conflictsBody = z.object({ conflicts: readableList(conflict) })

export const readConflicts = (body: unknown) =>
  conflictsBody.safeParse(body).data?.conflicts ?? null
