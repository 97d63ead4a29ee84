import { Phone, SendHorizontal, Square } from "lucide-react"
import { type FormEvent, type KeyboardEvent, useLayoutEffect, useRef } from "react"
import type { VoiceAccess } from "@/assistant/conversation/turn"
import { Button, isEnter, Textarea } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { VoiceMessageButton } from "./VoiceMessageButton"

interface ChatComposerProps {
  value: string
  onChange: (text: string) => void
  onSubmit: () => void
  disabled: boolean
  isStreaming: boolean
  onStop?: () => void
  /** Without it there is no call button. */
  onStartCall?: () => void
  /** Speech is understood by the service only: not offline, nor for the device's own model. */
  canListen?: boolean
  voiceLocale?: string
  voice?: VoiceAccess
  /** False while the chat is kept out of sight. */
  visible?: boolean
}

const MAX_HEIGHT = 208

export function ChatComposer(props: ChatComposerProps) {
  const { value, onChange, onSubmit, disabled, isStreaming, onStop, onStartCall } = props
  const isDeaf = disabled || props.canListen === false
  const { t } = useTranslation()
  const field = useRef<HTMLTextAreaElement>(null)
  const latest = useRef(value)
  latest.current = value
  const canSubmit = !disabled && value.trim() !== ""

  // biome-ignore lint/correctness/useExhaustiveDependencies: the text decides the height.
  useLayoutEffect(() => {
    const area = field.current
    if (!area) return
    area.style.height = "auto"
    area.style.height = `${Math.min(area.scrollHeight + 2, MAX_HEIGHT)}px`
  }, [value])

  function submit(event: FormEvent) {
    event.preventDefault()
    if (canSubmit) onSubmit()
  }
  function onKeyDown(event: KeyboardEvent) {
    if (isEnter(event) && !event.shiftKey) submit(event)
  }

  return (
    <form
      data-chat-input
      onSubmit={submit}
      className="flex shrink-0 flex-wrap items-end gap-1 border-t bg-card p-2 pb-[max(0.5rem,env(safe-area-inset-bottom))]"
    >
      <VoiceMessageButton
        locale={props.voiceLocale ?? "es"}
        disabled={isDeaf}
        voice={props.voice}
        visible={props.visible ?? true}
        onTranscript={(text) => onChange(latest.current ? `${latest.current} ${text}` : text)}
      />
      {onStartCall && (
        <Button
          variant="ghost"
          size="icon"
          disabled={isDeaf}
          aria-label={t("ai_chat.call_ombri")}
          onClick={onStartCall}
        >
          <Phone />
        </Button>
      )}
      <Textarea
        ref={field}
        rows={3}
        value={value}
        disabled={disabled}
        aria-label={t("ai_chat.write_message")}
        placeholder={t("ai_chat.write_message")}
        onChange={(event) => onChange(event.target.value)}
        onKeyDown={onKeyDown}
        // With large text the buttons would leave it room for one letter, and it must leave room for them.
        className="min-h-0 flex-1 resize-none @max-[18rem]:order-first @max-[18rem]:max-h-[20vh] @max-[18rem]:basis-full"
      />
      {isStreaming && onStop ? (
        <Button
          size="icon"
          className="ml-auto"
          data-testid="chat-stop-button"
          aria-label={t("ai_chat.stop_generation")}
          onClick={onStop}
          type="button"
        >
          <Square className="fill-current" />
        </Button>
      ) : (
        <Button
          type="submit"
          size="icon"
          className="ml-auto"
          data-testid="chat-send-button"
          disabled={!canSubmit}
          aria-label={t("ai_chat.send")}
        >
          <SendHorizontal />
        </Button>
      )}
    </form>
  )
}
