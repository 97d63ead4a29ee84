import type { AuthUser } from "@/core/session"

/** Who owns reports: a person in one tenant. */
export interface ExpertScope {
  readonly principalId: string
  readonly workspaceId: string
}

class ExpertsScopeError extends Error {
  override readonly name = "ExpertsScopeError"
}

function isUsableId(id: unknown): id is string {
  return (
    typeof id === "string" &&
    id.length >= 1 &&
    id.length <= 128 &&
    id === id.trim() &&
    // biome-ignore lint/suspicious/noControlCharactersInRegex: they are what must not be there
    !/[\x00-\x1f\x7f]/.test(id)
  )
}

export function makeExpertScope(principalId: unknown, workspaceId: unknown): ExpertScope {
  if (!isUsableId(principalId)) throw new ExpertsScopeError("principal_id ausente o inválido")
  if (!isUsableId(workspaceId)) throw new ExpertsScopeError("workspace_id ausente o inválido")
  return Object.freeze({ principalId, workspaceId })
}

export function expertScopeFromUser(user: AuthUser | null | undefined): ExpertScope | null {
  if (!user || !isUsableId(user.id) || !isUsableId(user.tenant_id)) return null
  return makeExpertScope(user.id, user.tenant_id)
}

export const scopeKey = ({ principalId, workspaceId }: ExpertScope) =>
  `${principalId}|${workspaceId}`

export function isSameScope(one: ExpertScope | null, other: ExpertScope | null): boolean {
  return one?.principalId === other?.principalId && one?.workspaceId === other?.workspaceId
}
