import { CircleAlert, Volume2 } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"
import type { ResponseRoute, VoiceAccess } from "@/assistant/conversation/turn"
import { spokenText, useVoiceSettingsStore } from "@/assistant/service/speech"
import { blobToDataUrl } from "@/core/files"
import { useFailureText } from "@/core/http"
import { logger } from "@/core/log"
import { Button, cn, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface ReadAloudButtonProps {
  text: string
  autoPlayOnMount?: boolean
  enabled?: boolean
  responseRoute?: ResponseRoute
  synthesizeSpeech?: VoiceAccess["synthesizeSpeech"]
}

type Status = "idle" | "loading" | "playing" | "error"

export function ReadAloudButton({ enabled = true, ...speech }: ReadAloudButtonProps) {
  const { t } = useTranslation()
  const { status, play } = useReadAloud({ enabled, ...speech })
  return (
    <Button
      variant="ghost"
      size="icon"
      data-status={status}
      aria-label={t(status === "error" ? "ai_chat.read_aloud_retry" : "ai_chat.read_aloud")}
      disabled={!enabled || status === "loading" || status === "playing"}
      onClick={play}
      className={cn(status === "playing" && "text-leaf disabled:opacity-100")}
    >
      {status === "loading" ? (
        <Spinner className="size-4" />
      ) : status === "error" ? (
        <CircleAlert className="text-danger" />
      ) : (
        <Volume2 />
      )}
    </Button>
  )
}

function useReadAloud({
  text,
  autoPlayOnMount = false,
  enabled,
  responseRoute = "cloud",
  synthesizeSpeech,
}: ReadAloudButtonProps) {
  const { t } = useTranslation()
  const failureText = useFailureText()
  const [status, setStatus] = useState<Status>("idle")
  const playing = useRef<HTMLAudioElement | null>(null)
  /** Grows when the voice is taken away: what was begun before stays silent. */
  const silenced = useRef(0)

  // biome-ignore lint/correctness/useExhaustiveDependencies: whoever takes the voice away wants silence.
  useEffect(
    () => () => {
      silenced.current += 1
      playing.current?.pause()
      playing.current = null
      setStatus("idle")
    },
    [synthesizeSpeech],
  )

  function fail(reason?: unknown) {
    // A player that can't read the sound says so twice.
    const id = "read-aloud"
    toast.error(failureText(reason, t("ai_chat.local_ai.error.generic")), { id })
    setStatus("error")
  }

  async function play() {
    if (status === "loading" || status === "playing" || !text.trim() || !synthesizeSpeech) return
    setStatus("loading")
    const before = silenced.current
    try {
      const { voiceId, speed } = useVoiceSettingsStore.getState()
      const speech = await synthesizeSpeech(spokenText(text), voiceId, speed, responseRoute)
      const audio = speech.type ? speech : new Blob([speech], { type: "audio/mpeg" })
      const element = new Audio(await blobToDataUrl(audio))
      if (before !== silenced.current) return
      playing.current = element
      element.onended = () => setStatus("idle")
      element.onerror = () => {
        const code = element.error?.code ?? "?"
        logger.warn("[voice] audio onerror", code, `blob=${audio.size}b/${audio.type}`)
        fail()
      }
      await element.play()
      if (before !== silenced.current) return
      setStatus("playing")
    } catch (error) {
      if (before !== silenced.current) return
      logger.warn("[voice] TTS playback failed", error)
      fail(error)
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each button.
  useEffect(() => {
    if (enabled && autoPlayOnMount && useVoiceSettingsStore.getState().ttsAutoPlay) void play()
  }, [])

  return { status, play }
}
