/*
 * Turns one question from the chat into a complete on-device turn and gives back only success or a
 * code. It reads the session, preferences, operator features and model checks from their stores
 * once per turn and hands that snapshot to runLocalTurnLogged. The finished prompt comes back
 * through generate, where writeLocalAnswer runs it on the phone's model. The text itself reaches
 * the caller piece by piece through onDelta and isn't part of the outcome.
 */
import {
  type ChatMode,
  focusedEntity,
  useAiContextHighlightsStore,
} from "@/assistant/context/screen"
import { buildToolCatalog, type HistoryMessage, localToolsFor } from "@/assistant/context/tools"
import { LlamaGenerationError } from "@/assistant/onDevice/engine"
import { useLocalModelStore } from "@/assistant/onDevice/models"
import { getLocalAiInstallationId } from "@/assistant/onDevice/records"
import { selectedVariantOf } from "@/assistant/onDevice/variants"
import { evaluateLocalAiPolicy } from "@/assistant/onDevice/workLease"
import { tabFromPath } from "@/core/navigation"
import { useOperatorConfigStore } from "@/core/operatorConfig"
import { usePreferencesStore } from "@/core/preferences"
import { useAuthStore } from "@/core/session"
import { writeLocalAnswer } from "./localAnswer"
import { runLocalTurnLogged } from "./localTurn"

const CATALOG_VERSION = "d8-v1"
const REQUEST_POLICY_VERSION = "d8-local-v1"
/**
 * Caps the model itself. DEFAULT_LOCAL_TURN_LIMITS allows 512 output tokens as well: with a higher
 * cap here, a 513th piece would end the turn with TOKEN_BUDGET_EXCEEDED.
 */
const MAX_TOKENS = 512
/** The prompt's own length is measured when it is built. */
const BUDGET = {
  systemTokens: 0,
  catalogTokens: 0,
  uiContextTokens: 0,
  historyTokens: 0,
  inputTokens: 0,
  outputReserveTokens: MAX_TOKENS,
  marginTokens: 128,
}

export type LocalTurnOutcome = { ok: true } | { ok: false; code: string }

export interface LocalChatTurn {
  text: string
  onDelta: (text: string) => void
  locale: string
  conversationId: string | null
  /** Where the grower stands, as the router says it. */
  path: string
  signal: AbortSignal
  history: HistoryMessage[]
  mode: ChatMode
}

/** Answers a question on this device. */
export async function runLocalChatTurn(turn: LocalChatTurn): Promise<LocalTurnOutcome> {
  const { path, locale, signal, history } = turn
  const { user } = useAuthStore.getState()
  // Without a user there is no owner to check or record, so the turn ends here and leaves no entry
  // in the run log.
  if (!user) return { ok: false, code: "LOCAL_AUTHORIZATION_REQUIRED" }
  const owner = { tenantId: user.tenant_id, userId: user.id }
  const tab = tabFromPath(path)
  const { localAiEnabled, localAiSelectedVariant } = usePreferencesStore.getState()
  const variant = selectedVariantOf(localAiSelectedVariant)
  // Stays undefined while the compatibility map has no entry for the variant; the policy then
  // receives null.
  const verdict = useLocalModelStore.getState().compatibility?.get(variant)

  try {
    const result = await runLocalTurnLogged({
      identity: { ...owner, deviceId: getLocalAiInstallationId() },
      request: {
        ...owner,
        conversationId: turn.conversationId ?? "local-conversation",
        turnId: crypto.randomUUID(),
        requestId: crypto.randomUUID(),
        locale,
        policyVersion: REQUEST_POLICY_VERSION,
        input: turn.text,
      },
      uiContext: {
        ...owner,
        tab,
        route: path,
        selectedEntity: focusedEntity(useAiContextHighlightsStore.getState().highlights),
        timeRange: null,
        effectivePermissions: [],
      },
      catalog: await buildToolCatalog({
        version: CATALOG_VERSION,
        // The chat's own page stands for everything the grower has.
        tools: localToolsFor(turn.mode, tab === "chat" ? "overview" : tab),
      }),
      policy: evaluateLocalAiPolicy({
        tenantFeatures: useOperatorConfigStore.getState().features,
        userEnabled: localAiEnabled,
        deviceCompatibility: verdict?.compatibility.state ?? null,
      }),
      budget: { ...BUDGET, variant },
      now: new Date().toISOString(),
      history,
      signal,
      // The signal in these hooks also fires on a limit or a withdrawn authorization, so the model
      // has to follow it and not turn.signal.
      generate: ({ effectivePrompt }, hooks) =>
        writeLocalAnswer({ prompt: effectivePrompt, maxTokens: MAX_TOKENS }, hooks, turn.onDelta),
    })
    // Drops the answer's text, as onDelta has delivered it already.
    return result.ok ? { ok: true } : result
  } catch (error) {
    // Its message is the runtime's own, which says nothing to a grower.
    if (error instanceof LlamaGenerationError) return { ok: false, code: error.code }
    throw error
  }
}
