import { Mic } from "lucide-react"
import type { KeyboardEvent } from "react"
import { useStore } from "zustand"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { VoiceCall } from "./voiceCall"

/** Records for as long as it is held. */
export function TalkButton({ call }: { call: VoiceCall }) {
  const { t } = useTranslation()
  const isTalking = useStore(call.store, (now) => now.isTalking)
  const isReady = useStore(call.store, ({ state }) => state !== "transcribing" && state !== "error")
  const isHolding = ({ key, repeat }: KeyboardEvent) => !repeat && (key === " " || key === "Enter")
  return (
    <Button
      variant="secondary"
      aria-label={t("ai_chat.hold_to_talk")}
      aria-disabled={!isReady}
      onPointerDown={(event) => {
        event.currentTarget.setPointerCapture?.(event.pointerId)
        call.pressTalk()
      }}
      onPointerUp={call.releaseTalk}
      onPointerCancel={call.releaseTalk}
      onLostPointerCapture={call.releaseTalk}
      onKeyDown={(event) => isHolding(event) && call.pressTalk()}
      onKeyUp={call.releaseTalk}
      onBlur={call.releaseTalk}
      onContextMenu={(event) => event.preventDefault()}
      className={cn(
        "size-20 touch-none flex-col gap-1 justify-self-end rounded-full text-xs select-none [&_svg]:size-7",
        isTalking && "bg-primary text-primary-foreground hover:bg-primary",
        !isReady && "opacity-50",
      )}
    >
      <Mic />
      {t("ai_chat.talk")}
    </Button>
  )
}
