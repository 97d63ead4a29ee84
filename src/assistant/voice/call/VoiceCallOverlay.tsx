import { AudioLines, Hand, PhoneOff } from "lucide-react"
import { Dialog } from "radix-ui"
import type { ElementType, ReactNode } from "react"
import { useStore } from "zustand"
import { ChatMarkdown } from "@/assistant/conversation/messages"
import { ContextReceiptCard, VoiceReceiptCard } from "@/assistant/conversation/receipts"
import type { TurnOrchestrator, TurnSnapshot } from "@/assistant/conversation/turn"
import { type OrbState, VoiceOrbCanvas } from "@/assistant/voice/orb"
import { useCoverApp } from "@/core/platform"
import { Button, cn, keyboardScroll } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { VoiceCallState } from "./model/callState"
import { stripEmoji } from "./model/stripEmoji"
import { TalkButton } from "./TalkButton"
import type { VoiceCall, VoiceCallSnapshot } from "./voiceCall"

interface VoiceCallOverlayProps {
  call: VoiceCall
  turn: Pick<TurnOrchestrator, "confirmVoiceCapture" | "cancelVoiceCapture">
  /** Shows what waits for the grower's yes: the chat lies below. */
  snapshot: Pick<TurnSnapshot, "receipt" | "voiceReceiptPending">
}

export function VoiceCallOverlay(props: VoiceCallOverlayProps) {
  const active = useStore(props.call.store, (call) => call.active)
  useCoverApp(active)
  return (
    <Dialog.Root open={active} onOpenChange={props.call.hangup}>
      <Dialog.Portal>
        {/* The orb is light on darkness, in a light theme too. */}
        <Dialog.Content
          data-testid="voice-call-overlay"
          aria-describedby={undefined}
          className="dark fixed inset-0 z-dialog flex justify-center bg-background text-foreground outline-none fade-motion"
        >
          <CallPanel {...props} title={Dialog.Title} />
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

interface CallPanelProps extends VoiceCallOverlayProps {
  title: ElementType
}

export function CallPanel({ call, turn, snapshot, title: Title }: CallPanelProps) {
  const { t } = useTranslation()
  const state = useStore(call.store, (now) => now.state)
  const mode = useStore(call.store, (now) => now.mode)
  const asked = snapshot.voiceReceiptPending ? "voice" : snapshot.receipt && "context"
  return (
    <div
      data-testid="voice-call-panel"
      data-state={state}
      className="flex h-full w-full max-w-xl flex-col items-center px-4 pt-[calc(var(--safe-top)+1.5rem)] pb-[max(1.5rem,env(safe-area-inset-bottom))]"
    >
      <Title aria-live="polite" className="shrink-0 text-center text-title font-semibold">
        {t(asked ? `ai_chat.${asked}_receipt.aria` : `ai_chat.voice_call_${state}`)}
      </Title>
      <CallOrb call={call} />
      <div
        ref={keyboardScroll}
        data-testid="voice-call-text"
        className={cn(
          "w-full shrink-0 overflow-y-auto overscroll-contain text-center",
          // The orb makes room: a question's buttons must be in sight.
          asked ? "max-h-[60dvh]" : "max-h-[26dvh]",
        )}
      >
        {snapshot.voiceReceiptPending ? (
          <Receipt>
            <VoiceReceiptCard
              onConfirm={turn.confirmVoiceCapture}
              onCancel={turn.cancelVoiceCapture}
            />
          </Receipt>
        ) : snapshot.receipt ? (
          <Receipt>
            <ContextReceiptCard
              view={snapshot.receipt.view}
              onConfirm={call.confirmReceipt}
              onCancel={call.cancelReceipt}
            />
          </Receipt>
        ) : (
          <CallText call={call} />
        )}
      </div>
      <div className="mt-auto grid min-h-24 w-full shrink-0 grid-cols-3 items-center pt-4">
        <div className="flex gap-1 justify-self-start">
          <ModeButton call={call} mode="auto" icon={<AudioLines />} />
          <ModeButton call={call} mode="manual" icon={<Hand />} />
        </div>
        <Button
          aria-label={t("ai_chat.hang_up")}
          onClick={call.hangup}
          className="size-16 justify-self-center rounded-full bg-red-600 text-white hover:bg-red-500 [&_svg]:size-7"
        >
          <PhoneOff />
        </Button>
        {mode === "manual" && <TalkButton call={call} />}
      </div>
    </div>
  )
}

const Receipt = ({ children }: { children: ReactNode }) => (
  <div className="text-left">{children}</div>
)

const VOICE_STATE_TO_ORB_STATE: Record<VoiceCallState, OrbState> = {
  idle: "idle",
  listening: "listening",
  transcribing: "thinking",
  thinking: "thinking",
  speaking: "speaking",
  error: "idle",
}

/** Alone with the loudness, which changes with every frame. */
function CallOrb({ call }: { call: VoiceCall }) {
  const { state, amplitude, analyser } = useStore(call.store)
  return (
    <VoiceOrbCanvas
      state={VOICE_STATE_TO_ORB_STATE[state]}
      amplitude={amplitude}
      analyser={analyser}
    />
  )
}

const textOf = ({ reply, transcript }: VoiceCallSnapshot) => stripEmoji(reply || transcript)

function CallText({ call }: { call: VoiceCall }) {
  const { t } = useTranslation()
  const error = useStore(call.store, (now) => now.error)
  const hasStopped = useStore(call.store, (now) => now.state === "error")
  const isReply = useStore(call.store, (now) => now.reply !== "")
  const text = useStore(call.store, textOf)
  if (error || hasStopped) {
    return (
      <div role="alert" className="space-y-3">
        <p data-testid="voice-call-error" className="text-lg leading-snug text-warn">
          {error ?? t("ai_chat.voice_call_error")}
        </p>
        {hasStopped && (
          <Button variant="outline" data-testid="voice-call-retry" onClick={call.retry}>
            {t("ai_chat.voice_retry")}
          </Button>
        )}
      </div>
    )
  }
  return (
    <div className="text-lg leading-snug *:text-[length:inherit]">
      {isReply ? <ChatMarkdown content={text} /> : <p className="text-muted-foreground">{text}</p>}
    </div>
  )
}

interface ModeButtonProps {
  call: VoiceCall
  mode: VoiceCallSnapshot["mode"]
  icon: ReactNode
}

function ModeButton({ call, mode, icon }: ModeButtonProps) {
  const { t } = useTranslation()
  const isCurrent = useStore(call.store, (now) => now.mode === mode)
  const label = t(`ai_chat.voice_call_mode_${mode}`)
  return (
    <Button
      variant="ghost"
      aria-pressed={isCurrent}
      aria-label={t("ai_chat.mode_label", { label })}
      onClick={() => call.setMode(mode)}
      className={cn(
        "h-14 flex-col gap-1 px-2 text-xs",
        isCurrent ? "bg-accent text-accent-foreground" : "text-muted-foreground",
      )}
    >
      {icon}
      {label}
    </Button>
  )
}
