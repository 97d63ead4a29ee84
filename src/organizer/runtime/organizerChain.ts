import { logger } from "@/core/log"
import { SchemaTooNewError } from "@/core/sqlite"
import { type OrganizerScope, sameScope } from "@/organizer/scope"
import type { OrganizerStore } from "@/organizer/store"
import { type OrganizerStatus, useOrganizerStatusStore } from "./status"

/** What opening and closing work against. */
export interface OrganizerEnv {
  available(): boolean
  scope(): OrganizerScope | null
  open(scope: OrganizerScope, isCurrent: () => boolean): Promise<OrganizerStore>
  close(): Promise<void>
  checkpoint(): Promise<void>
  onScopeLeft(scope: OrganizerScope): Promise<void>
}

let opened: OrganizerStore | null = null
let chain: Promise<unknown> = Promise.resolve()

/** Opening, closing and handing out take turns, so nobody gets a half open organizer. */
function runOnOrganizerChain<T>(step: () => Promise<T>): Promise<T> {
  const result = chain.then(step)
  chain = result.catch(() => undefined)
  return result
}

const setStatus = (status: OrganizerStatus) => useOrganizerStatusStore.getState().set(status)

async function leaveOrganizerScope(env: OrganizerEnv): Promise<void> {
  const left = opened
  opened = null
  if (!left) return
  try {
    await env.onScopeLeft(left.scope)
  } catch (error) {
    logger.warn("[organizer] al dejar el ámbito", error)
  }
  await env.close()
}

export function openOrganizerFor(env: OrganizerEnv): Promise<void> {
  return runOnOrganizerChain(async () => {
    if (!env.available()) {
      await leaveOrganizerScope(env)
      return setStatus({ kind: "unavailable" })
    }
    const scope = env.scope()
    if (!scope) {
      await leaveOrganizerScope(env)
      return setStatus({ kind: "no-identity" })
    }
    if (opened && sameScope(opened.scope, scope)) return setStatus({ kind: "open", scope })
    await leaveOrganizerScope(env)
    try {
      opened = await env.open(scope, () => {
        const current = env.scope()
        return current !== null && sameScope(current, scope)
      })
      setStatus({ kind: "open", scope })
    } catch (error) {
      logger.warn("[organizer] apertura fallida", error)
      const reason = error instanceof SchemaTooNewError ? "schema-too-new" : "error"
      setStatus({ kind: "blocked", reason })
    }
  })
}

export function closeOrganizer(env: OrganizerEnv): Promise<void> {
  return runOnOrganizerChain(async () => {
    await leaveOrganizerScope(env)
    setStatus({ kind: "closed" })
  })
}

/** Answers once everything asked for before is done. */
export function getOpenOrganizer(): Promise<OrganizerStore | null> {
  return runOnOrganizerChain(async () => opened)
}

export async function checkpointOrganizer(env: OrganizerEnv): Promise<void> {
  if (!opened) return
  try {
    await env.checkpoint()
  } catch (error) {
    logger.warn("[organizer] checkpoint falló", error)
  }
}
