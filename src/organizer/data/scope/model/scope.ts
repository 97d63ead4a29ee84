/*
 * Builds and compares the pair of ids that tells whose data is handled. The factory takes both ids
 * as unknown, checks them and freezes the result, so a scope can't drift away from what was
 * checked.
 */
import { OrganizerScopeError } from "../errors"

/** Whose the data are: one user in one tenant. */
export interface OrganizerScope {
  readonly principalId: string
  readonly workspaceId: string
}

const LONGEST_ID = 128

/**
 * Trimming must leave the id unchanged, so " ana" is refused rather than quietly cleaned.
 */
function isScopeId(id: unknown): id is string {
  return (
    typeof id === "string" &&
    id.length > 0 &&
    id.length <= LONGEST_ID &&
    id === id.trim() &&
    !Array.from(id).some((character) => character < " " || character === "\x7f")
  )
}

export function makeOrganizerScope(principalId: unknown, workspaceId: unknown): OrganizerScope {
  if (!isScopeId(principalId)) throw new OrganizerScopeError("principal_id ausente o inválido")
  if (!isScopeId(workspaceId)) throw new OrganizerScopeError("workspace_id ausente o inválido")
  return Object.freeze({ principalId, workspaceId })
}

export function sameScope(a: OrganizerScope, b: OrganizerScope): boolean {
  return a.principalId === b.principalId && a.workspaceId === b.workspaceId
}
