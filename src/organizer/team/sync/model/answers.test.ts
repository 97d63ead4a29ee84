import { describe, expect, it } from "vitest"
import {
  classifyTeamOpResponse,
  classifyTeamReadResponse,
  readChangesPage,
  readConflicts,
} from "./answers"

const answer = (status: number, detail?: object) => ({
  kind: "response" as const,
  response: { status, body: detail ? { detail } : {} },
})

describe("what becomes of an operation", () => {
  it.each([
    [403, { code: "team_disabled" }, "revoke"],
    [403, { code: "not_owner" }, "not_owner"],
    [403, { error_code: "terms_reaccept_required" }, "retry"],
    [401, undefined, "pause"],
    [409, { code: "conflict", conflict_id: "c" }, "conflict"],
    [409, { code: "conflict" }, "retry"],
    [409, { code: "item_deleted" }, "item_deleted"],
    [409, { code: "conflict_resolved" }, "conflict_resolved"],
    [409, undefined, "drop"],
    [422, { code: "idempotency_key_reuse" }, "key_reuse"],
    [422, { code: "kind_mismatch" }, "unshareable"],
    [422, { code: "quota_exceeded" }, "retry"],
    [422, undefined, "drop"],
    [408, undefined, "retry"],
    [429, undefined, "retry"],
    [503, { code: "conflict_resolved" }, "retry"],
    [204, undefined, "drop"],
  ])("%i %o → %s", (status, detail, kind) => {
    expect(classifyTeamOpResponse(answer(status, detail)).kind).toBe(kind)
  })
})

it.each([
  [403, { code: "consent_revoked" }, "revoke"],
  [403, { code: "not_owner" }, "retry"],
  [401, undefined, "pause"],
  [409, { code: "cursor_ahead" }, "cursor_ahead"],
  [204, undefined, "retry"],
])("reading: %i %o → %s", (status, detail, kind) => {
  expect(classifyTeamReadResponse(answer(status, detail)).kind).toBe(kind)
})

it("reads a page of changes, and of conflicts, past entries that nobody can read", () => {
  const item = { item_id: "i", kind: "note", owner_user_id: "u", revision: 1, seq: 4 }
  const living = { ...item, deleted: false, payload: { title: null, content: "Mites" } }
  // Nor can older browsers write what is nested too deeply.
  const unwritable = { title: null, content: 1n }
  const odd = [
    null,
    { ...living, payload: null },
    { ...living, seq: 0 },
    { ...living, item_id: "" },
  ]
  const items = [...odd, { ...living, payload: unwritable }, { ...item, deleted: true }, living]
  const page = readChangesPage({ items, next_cursor: 4, has_more: false })
  expect(page).toMatchObject({ cursor: 4, entries: [{ deleted: true }, { deleted: false }] })
  expect(readChangesPage({ items: null, next_cursor: 4 })).toBeNull()

  const conflicts = [null, { item_id: "i" }, { conflict_id: "c", item_id: "i" }]
  expect(readConflicts({ conflicts })).toEqual([
    { conflictId: "c", teamItemId: "i", serverPayload: "{}", incomingPayload: "{}" },
  ])
})
