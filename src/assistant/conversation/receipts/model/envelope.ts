import type { ChatMode, EntityReference, UserContext } from "@/assistant/context/screen"
import type { ProviderMode } from "@/assistant/conversation/provider"

export interface Period {
  from: string
  to: string
}

/** Everything about one question at the moment it is asked. */
export interface TurnContext {
  conversationId: string | null
  mode: ChatMode
  message: string
  locale: string
  userContext: UserContext | null
  providerMode: ProviderMode
  tab: string
  entity: EntityReference | null
  period: Period | null
  approvedTools: string[]
}

/** What a confirmed question sends, apart from its digest. */
export interface CloudRequestEnvelope {
  mode: ChatMode
  message: string
  locale: string
  conversation_id?: string
  user_context?: UserContext
  approved_tools: string[]
}

const MAX_ENVELOPE_TAGS = 20
const MAX_ENVELOPE_HIGHLIGHTS = 20

const withinLimits = (context: UserContext): UserContext => ({
  ...context,
  relevant_tags: context.relevant_tags.filter(Boolean).slice(0, MAX_ENVELOPE_TAGS),
  highlights: context.highlights.slice(0, MAX_ENVELOPE_HIGHLIGHTS),
})

type EnvelopeInput = Pick<TurnContext, "mode" | "message" | "locale" | "approvedTools"> &
  Partial<Pick<TurnContext, "conversationId" | "userContext">>

export function buildCloudRequestEnvelope(input: EnvelopeInput): CloudRequestEnvelope {
  const { mode, message, locale, conversationId, userContext } = input
  const envelope: CloudRequestEnvelope = {
    mode,
    message,
    locale,
    conversation_id: conversationId || undefined,
    user_context: userContext ? withinLimits(userContext) : undefined,
    approved_tools: [...new Set(input.approvedTools)].sort(),
  }
  // The digest covers what is really sent: members without a value are no part of that.
  return Object.freeze(JSON.parse(JSON.stringify(envelope)))
}
