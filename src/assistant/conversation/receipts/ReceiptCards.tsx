/*
 * Cards that ask before a question or a voice recording goes out, and a line that tells afterwards
 * what was used. Both asking cards wrap the same frame, which owns the focus and the two buttons;
 * what a choice leads to is left to the callbacks of the parent. The line for afterwards asks
 * nothing, and offers at most a way to escalate. Nothing here sends a request or keeps state.
 */
import { ChevronDown, Cloud, Mic, Smartphone } from "lucide-react"
import { type ReactNode, useEffect, useRef } from "react"
import { toolLabel } from "@/assistant/context/tools"
import { Button } from "@/core/ui"
import { type Translate, tKey, useTranslation } from "@/i18n"
import type { ReceiptView } from "./cloudRequest"
import type { PosteriorSummary } from "./model/receipts"

interface Answers {
  onConfirm: () => void
  onCancel: () => void
}

/**
 * The shared frame of both questions: the caller gives texts, icon and body, while focus, button
 * order and button texts stay the same. It doesn't hide itself after a choice, so the parent has
 * to take it away.
 */
function AskingCard({
  label,
  title,
  icon,
  children,
  onConfirm,
  onCancel,
}: Answers & { label: string; title: string; icon: ReactNode; children: ReactNode }) {
  const { t } = useTranslation()
  const card = useRef<HTMLElement>(null)
  // On the card, not on its button: the Enter that asked must not confirm unread.
  useEffect(() => card.current?.focus({ preventScroll: true }), [])
  // The negative tabIndex lets the effect focus a section, which can't take focus by itself, and
  // keeps it out of the Tab order. The effect runs once per mount, so new props alone don't move
  // the focus back here.
  return (
    <section
      ref={card}
      tabIndex={-1}
      aria-label={label}
      className="space-y-3 rounded-lg border border-ring/50 bg-card p-4 text-sm shadow-sm outline-none"
    >
      <h3 className="flex items-center gap-2 font-semibold [&_svg]:size-4 [&_svg]:shrink-0">
        {icon}
        {title}
      </h3>
      <div className="space-y-1 text-muted-foreground">{children}</div>
      <div className="flex flex-wrap justify-end gap-2">
        <Button variant="outline" onClick={onCancel}>
          {t("ai_chat.context_receipt.cancel")}
        </Button>
        <Button onClick={onConfirm}>{t("ai_chat.context_receipt.confirm")}</Button>
      </div>
    </section>
  )
}

/**
 * An empty list joins to an empty string, which is falsy, so the card says that no tools are used
 * instead of leaving a gap.
 */
const toolLabels = (t: Translate, names: string[]) =>
  names.map((name) => toolLabel(t, name)).join(", ") || t("ai_chat.context_receipt.none")

/**
 * Shows the view that was prepared along with the request, so the tools listed are those in the
 * sealed envelope. Long texts are clamped: the message to three lines, the tools to two until the
 * details are opened. The tab and the cost are tried as translation keys, with their raw value
 * passed along as the fallback.
 */
export function ContextReceiptCard({ view, ...answers }: Answers & { view: ReceiptView }) {
  const { t } = useTranslation()
  const { approvedTools, possibleCost, tab, messagePreview } = view
  return (
    <AskingCard
      {...answers}
      label={t("ai_chat.context_receipt.aria")}
      title={t("ai_chat.context_receipt.title")}
      icon={<Cloud aria-hidden="true" />}
    >
      <p className="line-clamp-3 break-words text-foreground">
        {t("ai_chat.context_receipt.message", { message: messagePreview })}
      </p>
      <p>
        {t("ai_chat.context_receipt.provider", {
          provider: t("ai_chat.context_receipt.service"),
          tab: t(tKey(`nav.${tab}`), tab),
        })}
      </p>
      <details className="group">
        <summary className="flex cursor-pointer list-none items-end gap-1 [&::-webkit-details-marker]:hidden">
          <span className="line-clamp-2 flex-1 break-words group-open:line-clamp-none">
            {t("ai_chat.context_receipt.tools", {
              tools: toolLabels(t, approvedTools),
            })}
          </span>
          <ChevronDown
            aria-hidden="true"
            className="size-4 shrink-0 transition-transform group-open:rotate-180"
          />
        </summary>
      </details>
      {possibleCost && (
        <p>{t("ai_chat.context_receipt.cost", { cost: t(tKey(possibleCost), possibleCost) })}</p>
      )}
    </AskingCard>
  )
}

export function VoiceReceiptCard(answers: Answers) {
  const { t } = useTranslation()
  return (
    <AskingCard
      {...answers}
      label={t("ai_chat.voice_receipt.aria")}
      title={t("ai_chat.voice_receipt.title")}
      icon={<Mic aria-hidden="true" />}
    >
      <p>{t("ai_chat.voice_receipt.body")}</p>
    </AskingCard>
  )
}

/**
 * Without onEscalate there is no button, so the caller decides whether an answer may be taken
 * further. A provider other than "cloud" gets the device's icon and texts.
 */
export function PosteriorReceiptCard({
  provider,
  tools,
  onEscalate,
}: PosteriorSummary & { onEscalate?: () => void }) {
  const { t } = useTranslation()
  const Icon = provider === "cloud" ? Cloud : Smartphone
  return (
    <section
      aria-label={t("ai_chat.context_receipt.posterior_aria")}
      className="flex flex-wrap items-center gap-x-2 gap-y-1 px-1 text-xs text-muted-foreground"
    >
      <Icon aria-hidden="true" className="size-3.5 shrink-0" />
      <span className="font-medium">
        {provider === "cloud"
          ? t("ai_chat.context_receipt.external_label")
          : t("ai_chat.context_receipt.local_label")}
      </span>
      <span className="break-words">
        {t("ai_chat.context_receipt.route", {
          provider: t(`ai_chat.context_receipt.${provider === "cloud" ? "service" : "device"}`),
          tools: toolLabels(t, tools),
        })}
      </span>
      {onEscalate && (
        <Button variant="link" size="sm" className="px-0" onClick={onEscalate}>
          {t("ai_chat.context_receipt.escalate")}
        </Button>
      )}
    </section>
  )
}
