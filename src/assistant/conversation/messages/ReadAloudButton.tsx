import { CircleAlert, Volume2 } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"
import type { ResponseRoute, VoiceAccess } from "@/assistant/conversation/turn"
import { blobToDataUrl, spokenText, useVoiceSettingsStore } from "@/assistant/service/speech"
import { logger } from "@/core/log"
import { Button, cn, Spinner } from "@/core/ui"

interface ReadAloudButtonProps {
  text: string
  autoPlayOnMount?: boolean
  enabled?: boolean
  responseRoute?: ResponseRoute
  synthesizeSpeech?: VoiceAccess["synthesizeSpeech"]
}

type Status = "idle" | "loading" | "playing" | "error"

export function ReadAloudButton({ enabled = true, ...speech }: ReadAloudButtonProps) {
  const { status, play } = useReadAloud({ enabled, ...speech })
  return (
    <Button
      variant="ghost"
      size="icon"
      data-status={status}
      aria-label={status === "error" ? "Reintentar audio" : "Escuchar respuesta"}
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

  async function play() {
    if (status === "loading" || status === "playing" || !text.trim() || !synthesizeSpeech) return
    setStatus("loading")
    const before = silenced.current
    let description = "sin blob"
    try {
      const { voiceId, speed } = useVoiceSettingsStore.getState()
      const speech = await synthesizeSpeech(spokenText(text), voiceId, speed, responseRoute)
      const audio = speech.type ? speech : new Blob([speech], { type: "audio/mpeg" })
      description = `blob=${audio.size}b/${audio.type || "no-type"}`
      const element = new Audio(await blobToDataUrl(audio))
      if (before !== silenced.current) return
      playing.current = element
      element.onended = () => setStatus("idle")
      element.onerror = () => {
        const code = element.error?.code ?? "?"
        logger.warn("[voice] audio onerror", code, description)
        toast.error(`voz: ${description} mediaErr=${code}`)
        setStatus("error")
      }
      await element.play()
      if (before !== silenced.current) return
      setStatus("playing")
    } catch (error) {
      if (before !== silenced.current) return
      const { name, message } = error instanceof Error ? error : new Error(String(error))
      logger.warn("[voice] TTS playback failed", error)
      toast.error(`voz: ${description} ${name}: ${message.slice(0, 90)}`)
      setStatus("error")
    }
  }

  // biome-ignore lint/correctness/useExhaustiveDependencies: once for each button.
  useEffect(() => {
    if (enabled && autoPlayOnMount && useVoiceSettingsStore.getState().ttsAutoPlay) void play()
  }, [])

  return { status, play }
}
