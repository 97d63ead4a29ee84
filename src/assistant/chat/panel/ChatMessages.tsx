/*
 * Draws the scrolling list: the messages with proposal cards between them, then receipts, progress
 * signs and notices at the end. What shows comes from two sources, the conversation's state and
 * the turn's snapshot, and the answers to receipts go back to the turn. The scroll element's ref
 * is shared by the hooks for the keyboard, for following the end and for proposals after a call.
 */
import { Fragment, useEffect, useRef } from "react"
import {
  ChatMessageBubble,
  RunningStatus,
  ThinkingIndicator,
  ToolRunningStatus,
} from "@/assistant/conversation/messages"
import {
  ContextReceiptCard,
  PosteriorReceiptCard,
  VoiceReceiptCard,
} from "@/assistant/conversation/receipts"
import { ScheduleProposalCard } from "@/assistant/proposals/cards"
import { keyboardScroll, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ChatEmptyState } from "./ChatEmptyState"
import { ChatNotices } from "./ChatNotices"
import type { ChatTurn } from "./useChatTurn"
import { useDemoProposals } from "./useDemoProposals"
import { useFollowEnd } from "./useFollowEnd"
import { useProposalsAfterCall } from "./useProposalsAfterCall"

export function ChatMessages({ chat, isCalling }: { chat: ChatTurn; isCalling: boolean }) {
  const { t } = useTranslation()
  const { state, snapshot, turn } = chat
  const { isStreaming, activeTool, error } = state
  const list = useRef<HTMLDivElement>(null)
  // Runs once after mounting, when the ref is filled; what keyboardScroll returns serves as the
  // effect's cleanup.
  useEffect(() => keyboardScroll(list.current), [])
  const proposals = useDemoProposals(state.scheduleProposals)
  const { messages } = state
  // Only questions are counted, so the text given to useFollowEnd changes with a new question or
  // when a receipt opens or closes, say from "2 false false" to "3 false false", but not with each
  // streamed piece of an answer.
  const questions = messages.filter(({ role }) => role === "user").length
  useFollowEnd(
    list,
    `${questions} ${snapshot.state === "RECEIPT_PENDING"} ${snapshot.voiceReceiptPending}`,
  )
  useProposalsAfterCall(list, proposals, isCalling)
  // A running load, an error or an open receipt each counts as content, so the greeting doesn't
  // flash up beside them.
  const isEmpty =
    messages.length === 0 && !isStreaming && !error && !state.isLoading && !snapshot.receipt
  // The cloud is offered only after an answer completed on the device, and only in the mode that
  // allows both.
  const mayEscalate =
    chat.providerMode === "LOCAL_THEN_CLOUD" && snapshot.state === "COMPLETED_LOCAL"

  // Cards that belong after a given number of messages. The place is capped at the list's length,
  // so no card is lost when the list is shorter: with 3 messages, a proposal with after = 5 comes
  // below the third, and one with after = 0 above the first.
  const cardsAfter = (place: number) =>
    proposals
      .filter(({ after }) => Math.min(after, messages.length) === place)
      .map((proposal) => (
        <ScheduleProposalCard key={proposal.scheduled_action_id} proposal={proposal} />
      ))

  return (
    <div
      ref={list}
      data-testid="chat-messages"
      className="flex min-h-0 flex-1 flex-col gap-4 overflow-y-auto overscroll-contain p-4 *:mx-auto *:w-full *:max-w-3xl *:shrink-0"
    >
      {isEmpty && <ChatEmptyState onSuggestionClick={chat.write} />}
      {state.isLoading && (
        <div className="flex justify-center">
          <Spinner label={t("ai_chat.loading")} />
        </div>
      )}
      {cardsAfter(0)}
      {messages.map((message, index) => {
        // Only the last message can be the one being streamed, so an empty answer gets a bubble
        // there and nowhere else.
        const isLast = index === messages.length - 1
        // An answer that never began leaves nothing worth a bubble.
        const isWorthIt = message.role === "user" || message.content || (isStreaming && isLast)
        // The cards stand outside the bubble's condition, so a proposal still shows when the
        // answer before it is empty. The place is index + 1, as cardsAfter(0) has already drawn
        // those above the first message.
        return (
          // biome-ignore lint/suspicious/noArrayIndexKey: messages have no ids and keep their order.
          <Fragment key={index}>
            {isWorthIt && (
              <ChatMessageBubble
                message={message}
                isStreaming={isStreaming}
                isLast={isLast}
                responseRoute={turn.getResponseRoute()}
                // During a call, the microphone would hear an answer that is read aloud.
                voice={isCalling ? undefined : turn}
              />
            )}
            {cardsAfter(index + 1)}
          </Fragment>
        )
      })}
      {snapshot.posterior && (
        <PosteriorReceiptCard
          {...snapshot.posterior}
          onEscalate={mayEscalate ? turn.escalate : undefined}
        />
      )}
      <ThinkingIndicator visible={isStreaming && !activeTool && messages.at(-1)?.role === "user"} />
      {snapshot.isWaiting && <RunningStatus label={t("ai_chat.waiting_for_stop")} />}
      {activeTool && <ToolRunningStatus toolName={activeTool} />}
      {!isCalling && snapshot.voiceReceiptPending && (
        <VoiceReceiptCard onConfirm={turn.confirmVoiceCapture} onCancel={turn.cancelVoiceCapture} />
      )}
      {!isCalling && snapshot.receipt && (
        <ContextReceiptCard
          view={snapshot.receipt.view}
          onConfirm={chat.confirmReceipt}
          onCancel={turn.cancelReceipt}
        />
      )}
      <ChatNotices chat={chat} />
    </div>
  )
}
