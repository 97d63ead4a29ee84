/*
 * Runs a chat from the typed question to its answer. The composer holds the text, the provider
 * signals decide where a question may be answered, and the orchestrator takes it there, calling
 * back for the context, the local history and the on-device run. A question is noted as being sent
 * before the turn begins, so that the field is cleared once and never loses words typed meanwhile.
 * A change of user empties both the conversation and the field.
 */
import { useCallback, useEffect, useRef, useState } from "react"
import { useLocation } from "react-router"
import { toast } from "sonner"
import {
  type ChatMode,
  readChatMode,
  useAiDraftOffer,
  writeChatMode,
} from "@/assistant/context/screen"
import {
  isCloudRouteAllowed,
  type ProviderMode,
  type ProviderSignals,
  resolveProviderMode,
  useProviderSignals,
} from "@/assistant/conversation/provider"
import { type ChatWarning, lastQuestion, useAiChat } from "@/assistant/conversation/state"
import { useTurnOrchestrator } from "@/assistant/conversation/turn"
import { runLocalChatTurn, selectLocalHistory } from "@/assistant/onDevice/turn"
import { hasOpenProposals, useScheduleEvents } from "@/assistant/proposals/schedule"
import { onUserChange, ownerKeyOfUser, useAuthStore } from "@/core/session"
import { useTranslation } from "@/i18n"
import { buildTurnContext } from "./turnContext"

export interface ChatHost {
  isPage: boolean
  visible: boolean
  providerMode?: ProviderMode
  providerSignals?: Partial<ProviderSignals>
}

/** Everything behind the chat's screen: the conversation, the question being written and its way. */
export function useChatTurn(host: ChatHost) {
  const { isPage, visible, providerMode: demanded, providerSignals } = host
  const { t, i18n } = useTranslation()
  const path = useLocation().pathname
  const { chat, state } = useAiChat()
  const [mode, setMode] = useChatMode(state.warning)
  const composer = useComposerText(isPage)
  const { write } = composer
  const signals = useProviderSignals({
    providerMode: demanded,
    overrides: providerSignals,
    visible,
  })
  const decision = resolveProviderMode(signals)
  // Without a decided mode the orchestrator gets the strictest one, and submit refuses anyway
  // until the status is READY.
  const providerMode = decision.mode ?? "LOCAL_ONLY"
  const identityKey = useAuthStore(({ user }) => ownerKeyOfUser(user) ?? "anonymous")

  const { turn, snapshot } = useTurnOrchestrator({
    identityKey,
    providerSignals: signals,
    providerMode,
    chatMode: mode,
    locale: i18n.language,
    conversationId: null,
    chat,
    // Conversation id and message are read when the context is asked for, not at render, so they
    // are current even if the text has just changed.
    getContext: () =>
      buildTurnContext({
        path,
        conversationId: chat.getConversationId(),
        mode,
        message: composer.read(),
        locale: i18n.language,
        providerMode,
      }),
    getLocalHistory: () => selectLocalHistory(chat.store.getState().messages),
    localTurn(text, onDelta, signal, history, chatMode) {
      // The question stands in the conversation from now on.
      composer.clearIfUntouched(composer.sending())
      return runLocalChatTurn({
        text,
        onDelta,
        locale: i18n.language,
        conversationId: chat.getConversationId(),
        path,
        signal,
        history,
        mode: chatMode,
      })
    },
  })

  // Starts as the current user, so the effect does nothing on mount. Without this check it would
  // wipe the draft that the page has just restored.
  const owner = useRef(identityKey)
  useEffect(() => {
    if (owner.current === identityKey) return
    owner.current = identityKey
    chat.reset()
    write("")
  }, [chat, write, identityKey])
  useScheduleEvents(chat.applyExternalEvent, hasOpenProposals(state.scheduleProposals))
  useAiDraftOffer(write)

  // An open receipt is a question to the user, so it blocks sending just as a running answer does.
  const isAsking = snapshot.state === "RECEIPT_PENDING" || snapshot.voiceReceiptPending
  const isBusy = state.isStreaming || state.isLoading || isAsking || snapshot.isWaiting

  async function submit() {
    const text = composer.read().trim()
    // Checked here too, not only by the disabled composer, since submit can be called in other
    // ways.
    if (!text || isBusy || decision.status !== "READY") return
    // The number of edits marks this sending. If the local run has already cleared the field, that
    // clearing counted as an edit, so the second attempt below leaves a new draft alone.
    const sent = composer.noteSending()
    const answered = await turn.send(text)
    if (answered) composer.clearIfUntouched(sent)
    composer.noteSent(sent)
  }
  async function confirmReceipt() {
    // Read before the wait, because the mark may have changed by the time the receipt is dealt
    // with.
    const sent = composer.sending()
    if (await turn.confirmReceipt()) composer.clearIfUntouched(sent)
    // Without a connection, the notice in the chat says so already.
    else if (signals.online) toast.info(t("ai_chat.context_receipt.outdated"))
  }
  // Both are needed: one ends the run on the device, the other the chat's own stream.
  function stop() {
    turn.cancelLocal()
    chat.stop()
  }
  function startAnew() {
    turn.reset()
    chat.reset()
  }
  // The turn is reset first, so a receipt or retry of the old conversation doesn't carry over into
  // the loaded one.
  function openConversation(id: string) {
    turn.reset()
    void chat.loadConversation(id)
  }
  /** The question gets a receipt of its own again, so it goes back to where it was written. */
  function takeQuestionBack() {
    const question = lastQuestion(state.messages)
    chat.dismissError()
    // A draft in the field wins: the error goes, but the old question stays in the conversation
    // and nothing is overwritten.
    if (!question || composer.read().trim()) return
    chat.removeLastUser()
    write(question)
  }

  // The question moves to the composer first; the resets that follow touch only the turn and the
  // conversation, so the text remains there.
  function declineConsent() {
    takeQuestionBack()
    startAnew()
  }

  return {
    identityKey,
    chat,
    state,
    turn,
    snapshot,
    decision,
    online: signals.online,
    isCloudAllowed: isCloudRouteAllowed(signals),
    providerMode,
    mode,
    setMode,
    text: composer.text,
    write,
    locale: i18n.language,
    isBusy,
    submit,
    confirmReceipt,
    stop,
    startAnew,
    openConversation,
    takeQuestionBack,
    declineConsent,
  }
}

export type ChatTurn = ReturnType<typeof useChatTurn>

/**
 * Keeps the mode in state and in storage together. The stored value is read once, at mount, as
 * readChatMode is passed as the initialiser.
 */
function useChatMode(warning: ChatWarning | null) {
  const [mode, setMode] = useState(readChatMode)
  const change = (next: ChatMode) => {
    setMode(next)
    writeChatMode(next)
  }
  // When the service reports that the agent isn't enabled, the mode falls back to "ask" and is
  // stored, so the next mount doesn't start in "agent" again.
  useEffect(() => {
    if (warning?.code !== "agent_not_enabled") return
    setMode("ask")
    writeChatMode("ask")
  }, [warning])
  return [mode, change] as const
}

/**
 * Lives outside the component, so a draft outlasts the page. It is emptied on a change of user,
 * lest the next one find it.
 */
let leftOnPage = ""
onUserChange(() => {
  leftOnPage = ""
})

/** A sent text leaves the field only if nobody has changed it since. */
function useComposerText(isPage: boolean) {
  const [text, setText] = useState(isPage ? leftOnPage : "")
  // A ref beside the state, because code that waits for an answer must see the latest text and not
  // that of its own render. sentAt -1 means nothing is being sent, and as edits never falls below
  // 0, the two can't match by chance.
  const current = useRef({ text, edits: 0, sentAt: -1 })
  // Stays the same function between renders, which the effects that depend on it need in order not
  // to run each time.
  const write = useCallback(
    (next: string) => {
      current.current.text = next
      current.current.edits += 1
      if (isPage) leftOnPage = next
      setText(next)
    },
    [isPage],
  )
  return {
    text,
    write,
    read: () => current.current.text,
    noteSending: () => {
      current.current.sentAt = current.current.edits
      return current.current.sentAt
    },
    // Drops the mark only if it is still its own: a sending noted at 3 that ends late leaves a
    // newer mark of 5 in place.
    noteSent: (sentAt: number) => {
      if (current.current.sentAt === sentAt) current.current.sentAt = -1
    },
    sending: () => current.current.sentAt,
    // Sent at edit 3 and still at 3, the field is cleared and the count becomes 4; one more
    // keystroke in between, and the text stays.
    clearIfUntouched: (sentAt: number) => {
      if (current.current.edits === sentAt) write("")
    },
  }
}
