/*
 * Shows what stands between the user and an answer, in two places: cards at the end of the message
 * list and a passing banner above it. ChatNotices picks one card, with a request for consent
 * before an error and an error before a notice about the provider. The consent card saves the
 * consent first and only then repeats the question, through the turn or by way of the composer.
 */
import { CircleAlert, TriangleAlert, X } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { providerNoticeKey } from "@/assistant/conversation/provider"
import type { ChatWarning } from "@/assistant/conversation/state"
import { chatErrorText } from "@/assistant/service/errors"
import { putConsents } from "@/core/consent"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ChatTurn } from "./useChatTurn"

/** Why there is no answer, and what the grower can do about it: the most urgent reason only. */
export function ChatNotices({ chat }: { chat: ChatTurn }) {
  const { t } = useTranslation()
  const { state, turn, decision, online } = chat
  // Consent can be lacking in two ways: the service refused the question, or the turn holds a
  // cloud retry that waits for it. Both come before the plain error, whose retry would meet the
  // same refusal.
  if (state.errorCode === "ai_consent_required" || turn.hasConsentRetry()) {
    return <ConsentCard chat={chat} />
  }
  if (state.error) {
    // With an unreadId, the retry loads that conversation again; otherwise it puts the last
    // question back in the composer.
    const { unreadId } = state
    const retry = unreadId ? () => chat.openConversation(unreadId) : chat.takeQuestionBack
    return <ErrorCard text={chatErrorText(state.error)} onRetry={retry} />
  }
  // No retry is offered here, since the notice follows from the provider decision and the
  // connection and goes when these change.
  const notice = providerNoticeKey(decision, online)
  return notice && <ErrorCard text={t(notice)} />
}

function ErrorCard({ text, onRetry }: { text: string; onRetry?: () => void }) {
  const { t } = useTranslation()
  return (
    <div
      role="alert"
      data-testid="chat-error"
      className="flex flex-wrap items-center gap-x-3 gap-y-1 rounded-lg border border-warn/40 bg-warn/10 px-4 py-2 text-sm"
    >
      <CircleAlert aria-hidden="true" className="size-4 shrink-0 text-warn" />
      <p className="min-w-0 flex-1 basis-40 py-1.5 break-words">{text}</p>
      {onRetry && (
        <Button variant="outline" onClick={onRetry}>
          {t("ai_chat.offline.retry")}
        </Button>
      )}
    </div>
  )
}

const putChatConsent = () => putConsents([{ consent_type: "ai_chat", granted: true }])

function ConsentCard({ chat }: { chat: ChatTurn }) {
  const { t } = useTranslation()
  const { turn } = chat
  // Goes from asking to saving, then to granted or failed. A failed save can be tried again;
  // granted is final while the card is mounted.
  const [phase, setPhase] = useState<"asking" | "saving" | "failed" | "granted">("asking")

  // The reason of a failure mustn't push the buttons out of sight.
  const card = useRef<HTMLElement>(null)
  useEffect(() => {
    if (phase === "failed") card.current?.scrollIntoView({ block: "nearest" })
  }, [phase])

  // A retry held by the turn goes straight to the cloud. Without one, the question returns to the
  // composer and the user sends it again.
  async function repeat() {
    if (turn.hasConsentRetry()) await turn.retryCloudAfterConsent()
    else chat.takeQuestionBack()
  }
  // Granted is set before the question is repeated, so if the repeat fails, the button runs only
  // the repeat and the consent isn't saved twice.
  async function accept() {
    setPhase("saving")
    try {
      await putChatConsent()
    } catch {
      // Leaves before the repeat: nothing is sent unless the consent was stored.
      return setPhase("failed")
    }
    setPhase("granted")
    await repeat()
  }
  const granted = phase === "granted"
  // An answer being streamed also locks both buttons, which covers the time of the repeat, after
  // saving has ended.
  const busy = phase === "saving" || chat.state.isStreaming
  // Once granted, the label speaks of retrying, in step with the click handler, which changes from
  // accept to repeat.
  const label = granted
    ? t(busy ? "ai_chat.consent.retrying" : "ai_chat.consent.retry")
    : t(busy ? "ai_chat.consent.saving" : "ai_chat.consent.accept")

  return (
    <section
      ref={card}
      data-testid="chat-consent"
      aria-label={t("ai_chat.consent.title")}
      className="space-y-3 rounded-lg border border-ring/50 bg-card p-4 text-sm shadow-sm"
    >
      <h3 className="font-semibold">{t("ai_chat.consent.title")}</h3>
      <p className="text-muted-foreground">{t("ai_chat.consent.body")}</p>
      {phase === "failed" && (
        <p role="alert" className="text-danger">
          {t("ai_chat.consent.error")}
        </p>
      )}
      <div className="flex flex-wrap justify-end gap-2">
        <Button variant="outline" disabled={busy} onClick={chat.declineConsent}>
          {t("ai_chat.consent.decline")}
        </Button>
        <Button
          disabled={busy || (turn.hasConsentRetry() && !turn.canRetryCloudAfterConsent())}
          onClick={granted ? repeat : accept}
        >
          {label}
        </Button>
      </div>
    </section>
  )
}

const WARNING_SHOWN_MS = 10_000

/** Each warning shows for a while, also when it says the same as the one before. */
export function ChatWarningBanner({ warning }: { warning: ChatWarning | null }) {
  const { t } = useTranslation()
  // A copy of the prop, so that the close button and the timer can hide a warning that the chat's
  // state still holds.
  const [shown, setShown] = useState(warning)
  // Depends on the warning object, not its text, so a new object with equal words starts the time
  // again. A warning at 0 s and another at 6 s keep the banner up until 16 s, because the cleanup
  // drops the first timer.
  useEffect(() => {
    setShown(warning)
    const timer = setTimeout(() => setShown(null), WARNING_SHOWN_MS)
    return () => clearTimeout(timer)
  }, [warning])
  // The downgrade has a text of its own in the translations; other codes show their message as it
  // came.
  const text =
    shown?.code === "daily_model_downgrade"
      ? t("ai_chat.daily_model_downgrade", shown.message)
      : shown?.message
  if (!text) return null
  return (
    <div
      role="status"
      data-testid="chat-warning"
      className="flex items-center gap-2 border-b border-warn/40 bg-warn/10 py-1 pr-1 pl-4 text-sm"
    >
      <TriangleAlert aria-hidden="true" className="size-4 shrink-0 text-warn" />
      <p className="min-w-0 flex-1">{text}</p>
      <Button
        variant="ghost"
        size="icon"
        aria-label={t("ai_chat.close_dialog")}
        onClick={() => setShown(null)}
      >
        <X />
      </Button>
    </div>
  )
}
