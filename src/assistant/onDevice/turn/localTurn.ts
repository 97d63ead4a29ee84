/*
 * Runs one turn of the on-device assistant from its checks to its log entry. preparePrompt either
 * refuses or yields a prompt that fits, before the model is claimed. runLocalTurn then joins the
 * ways to stop (the caller's signal, a withdrawn authorization, the lease and the limits) in a
 * single AbortController, whose signal the generation receives. The answer is written inside the
 * work lease and noted in the journal for as long. runLocalTurnLogged wraps this and logs the turn
 * whether it returns or throws.
 */
import {
  buildLocalPrompt,
  type HistoryMessage,
  type LocalPromptEnvelope,
  type LocalToolCatalog,
  type LocalTurnRequest,
  type LocalUiContext,
} from "@/assistant/context/tools"
import { isLocalAiAuthorized, subscribeLocalAiAuthorization } from "@/assistant/onDevice/consent"
import {
  type DeviceIdentity,
  getLocalAssistantProfile,
  recordTurnInJournal,
  removeTurnFromJournal,
} from "@/assistant/onDevice/records"
import {
  type LocalAiPolicyDecision,
  makeAiRequestId,
  withAiWorkLease,
} from "@/assistant/onDevice/workLease"
import { fitHistory, type LocalContextBudget } from "./model/contextBudget"
import { DEFAULT_LOCAL_TURN_LIMITS, type LimitCode, type LocalTurnLimits } from "./model/turnLimits"
import { appendRunLog, errorCodeOf } from "./runLog"
import {
  type GenerationHooks,
  generateUnderLimits,
  LocalTurnCancelledError,
  LocalTurnLimitError,
} from "./underLimits"

const OWNER = "cp03-turn-loop"

export interface LocalTurnArgs<Value> {
  identity: DeviceIdentity
  request: LocalTurnRequest
  uiContext: LocalUiContext
  catalog: LocalToolCatalog
  /** The time of the turn, as ISO 8601 text. */
  now: string
  history?: readonly HistoryMessage[]
  budget: LocalContextBudget
  limits?: LocalTurnLimits
  policy: LocalAiPolicyDecision
  generate(envelope: LocalPromptEnvelope, hooks: GenerationHooks): Promise<Value>
  signal?: AbortSignal
  nowMs?: () => number
}

type RefusalCode =
  | "POLICY_DENIED"
  | "LOCAL_ASSISTANT_PROFILE_REQUIRED"
  | "LOCAL_AUTHORIZATION_REQUIRED"
  | "CONTEXT_BUDGET_EXCEEDED"
  | "BUSY"
  | "CANCELLED"
  | LimitCode

export type LocalTurnResult<Value> = { ok: true; value: Value } | { ok: false; code: RefusalCode }

const refuse = (code: RefusalCode) => ({ ok: false, code }) as const

function preparePrompt<Value>(args: LocalTurnArgs<Value>, limits: LocalTurnLimits) {
  const { identity, request, uiContext, catalog, now, budget, history = [] } = args
  const isSameUser = [request, uiContext].every(
    ({ tenantId, userId }) => tenantId === identity.tenantId && userId === identity.userId,
  )
  // The profile and the authorization are looked up for identity alone, so a request or screen
  // that belongs to another user must not get past here.
  if (!isSameUser) return refuse("POLICY_DENIED")
  const profile = getLocalAssistantProfile(identity)
  if (!profile) return refuse("LOCAL_ASSISTANT_PROFILE_REQUIRED")
  if (!isLocalAiAuthorized(identity)) return refuse("LOCAL_AUTHORIZATION_REQUIRED")
  // The prompt is built anew for each length of history tried. The envelope that was measured is
  // the one that generate receives.
  const fitted = fitHistory(
    history,
    (candidate) =>
      buildLocalPrompt({ request, uiContext, catalog, now, ...profile, history: candidate }),
    budget,
    limits.maxOutputTokens,
  )
  return fitted ? { ok: true as const, ...fitted } : refuse("CONTEXT_BUDGET_EXCEEDED")
}

/** One answer of the on-device assistant. What stops it is a code; what breaks it is thrown. */
async function runLocalTurn<Value>(args: LocalTurnArgs<Value>): Promise<LocalTurnResult<Value>> {
  const { identity, request, policy, signal, limits = DEFAULT_LOCAL_TURN_LIMITS } = args
  const prompt = preparePrompt(args, limits)
  if (!prompt.ok) return prompt

  const abort = new AbortController()
  const stop = () => abort.abort()
  // An already aborted signal fires no event, so the listener alone would miss it.
  if (signal?.aborted) stop()
  signal?.addEventListener("abort", stop)
  // Whoever withdraws the authorization, or signs out, doesn't wait for the answer to end.
  const stopWatching = subscribeLocalAiAuthorization(() => {
    // The news may concern another user, so only the loss of this identity's authorization stops
    // the turn. No await lies between the check in preparePrompt and this subscription, so no
    // withdrawal can fall between them.
    if (!isLocalAiAuthorized(identity)) stop()
  })

  const { tenantId, userId } = identity
  const { turnId, requestId } = request
  const lease = {
    type: "chat",
    owner: OWNER,
    requestId: makeAiRequestId(OWNER),
    cancel: async () => stop(),
  }
  try {
    const answer = await withAiWorkLease(lease, policy, async () => {
      const entry = { turnId, requestId, tenantId, userId, updatedAt: args.now }
      // Written only once the lease is held, so a refused turn leaves no entry. If the app dies
      // during the answer, the finally block doesn't run and the entry stays.
      recordTurnInJournal({ ...entry, state: "GENERATING" })
      try {
        return await generateUnderLimits((hooks) => args.generate(prompt.envelope, hooks), {
          limits,
          abort,
          nowMs: args.nowMs ?? Date.now,
        })
      } finally {
        removeTurnFromJournal(identity, turnId)
      }
    })
    // Not ok means that the work was never started, as with BUSY; a stopped generation throws
    // instead.
    return answer.ok ? { ok: true, value: answer.value } : refuse(answer.code)
  } catch (error) {
    if (error instanceof LocalTurnLimitError) return refuse(error.code)
    if (error instanceof LocalTurnCancelledError) return refuse("CANCELLED")
    throw error
  } finally {
    stopWatching()
    signal?.removeEventListener("abort", stop)
  }
}

export async function runLocalTurnLogged<Value>(
  args: LocalTurnArgs<Value>,
): Promise<LocalTurnResult<Value>> {
  const nowMs = args.nowMs ?? Date.now
  const startedAt = nowMs()
  const log = (outcome: string, errorCode: string | null) =>
    appendRunLog({ durationMs: nowMs() - startedAt, outcome, errorCode })
  try {
    const result = await runLocalTurn(args)
    // A cancelled turn is an outcome of its own; other refusals are logged as errors with their
    // code.
    if (result.ok) log("OK", null)
    else log(result.code === "CANCELLED" ? "CANCELLED" : "ERROR", result.code)
    return result
  } catch (error) {
    log("ERROR", errorCodeOf(error))
    throw error
  }
}
