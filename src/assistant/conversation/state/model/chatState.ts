/*
 * Holds what a conversation shows and works out the next state for each stream event, leaving the
 * old state unaltered. Text passes through `withAnswerText` and then through a window that drops
 * the oldest messages. A proposal's place is a count of messages, so it has to shift whenever the
 * window drops some.
 */
import type { ScheduleProposal, ScheduleStatusEvent } from "@/assistant/proposals/schedule"
import type { ChatMessage } from "@/assistant/service/requests"
import type { Translate } from "@/i18n"
import type { ChatStreamEvent, ChatWarning } from "./chatEvent"

export interface ChatState {
  messages: ChatMessage[]
  conversationId: string | null
  isStreaming: boolean
  /** A stored conversation is being fetched. */
  isLoading: boolean
  /** The stored conversation that couldn't be fetched. */
  unreadId: string | null
  activeTool: string | null
  error: string | null
  errorCode: string | null
  warning: ChatWarning | null
  scheduleProposals: PlacedProposal[]
}

/** Stays where it came up: behind so many messages. */
export type PlacedProposal = ScheduleProposal & { after: number }

export const initialChatState: ChatState = {
  messages: [],
  conversationId: null,
  isStreaming: false,
  isLoading: false,
  unreadId: null,
  activeTool: null,
  error: null,
  errorCode: null,
  warning: null,
  scheduleProposals: [],
}

const MESSAGES_WINDOW = 100

/** A longer answer, or a new one. */
export function withAnswerText(
  messages: ChatMessage[],
  text: string,
  provider?: ChatMessage["provider"],
): ChatMessage[] {
  // Only an assistant message at the very end grows; after a question, the first piece starts a
  // new answer. Without a provider, a growing message keeps the one it has.
  const last = messages.at(-1)
  const source = provider ? { provider } : {}
  return last?.role === "assistant"
    ? [...messages.slice(0, -1), { ...last, content: last.content + text, ...source }]
    : [...messages, { role: "assistant", content: text, ...source }]
}

/**
 * An event without an error text leaves an earlier one standing, and an unknown id changes no
 * proposal.
 */
function withStatus(proposals: PlacedProposal[], event: ScheduleStatusEvent) {
  const { scheduled_action_id, status, error_message } = event
  return proposals.map((proposal) =>
    proposal.scheduled_action_id === scheduled_action_id
      ? { ...proposal, status, ...(error_message ? { error_message } : {}) }
      : proposal,
  )
}

/**
 * With 100 messages and a new answer, one is dropped: a proposal behind 40 messages then stands
 * behind 39, and one at 0 stays at 0.
 */
const movedBack = (proposals: PlacedProposal[], by: number) =>
  by > 0 ? proposals.map((one) => ({ ...one, after: Math.max(0, one.after - by) })) : proposals

export function reduceChatEvent(state: ChatState, event: ChatStreamEvent, t: Translate): ChatState {
  switch (event.event) {
    case "message.started":
      return { ...state, conversationId: event.conversation_id }
    case "message.delta": {
      const messages = withAnswerText(state.messages, event.content, "cloud")
      const dropped = Math.max(0, messages.length - MESSAGES_WINDOW)
      return {
        ...state,
        messages: messages.slice(dropped),
        scheduleProposals: movedBack(state.scheduleProposals, dropped),
      }
    }
    case "tool.intent":
      return { ...state, activeTool: event.name }
    case "tool.result.summary":
      return { ...state, activeTool: null }
    case "message.warning":
      return { ...state, warning: event }
    case "message.completed":
      return { ...state, isStreaming: false, activeTool: null }
    // Codes and texts that couldn't be read arrive as undefined and "", hence the null and the
    // translated text.
    case "message.error":
      return {
        ...state,
        isStreaming: false,
        activeTool: null,
        error: event.message || t("ai_chat.stream_err_server"),
        errorCode: event.code ?? null,
      }
    case "schedule.proposed": {
      const known = state.scheduleProposals.some(
        ({ scheduled_action_id }) => scheduled_action_id === event.scheduled_action_id,
      )
      // A repeated proposal must neither move nor lose the status it has got since.
      if (known) return state
      const placed = { ...event, after: state.messages.length }
      return { ...state, scheduleProposals: [...state.scheduleProposals, placed] }
    }
    // What is left is the status event of a schedule, which carries its own set of names.
    default:
      return { ...state, scheduleProposals: withStatus(state.scheduleProposals, event) }
  }
}

/** The question that got no complete answer: a failure offers it again. */
export function lastQuestion(messages: readonly ChatMessage[]): string | null {
  // Searches from the end, so a partial answer behind the question doesn't hide it.
  return messages.findLast(({ role }) => role === "user")?.content ?? null
}

export const withoutTrailing = (messages: ChatMessage[], role: ChatMessage["role"]) =>
  messages.at(-1)?.role === role ? messages.slice(0, -1) : messages
