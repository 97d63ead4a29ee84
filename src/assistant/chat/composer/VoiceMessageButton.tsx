import { Mic, Square } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import type { VoiceAccess, VoiceLease, VoiceRequest } from "@/assistant/conversation/turn"
import { isSpuriousTranscript } from "@/assistant/service/speech"
import { Button, cn, Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { type Recording, startRecording } from "./recorder"

interface VoiceMessageButtonProps {
  locale: string
  onTranscript: (text: string) => void
  disabled: boolean
  /** Without it the button does nothing. */
  voice?: VoiceAccess
  /** Nobody is listened to by a chat that can't be seen. */
  visible: boolean
}

type Status = "idle" | "recording" | "uploading" | "error"

export function VoiceMessageButton(props: VoiceMessageButtonProps) {
  const { t } = useTranslation()
  const { status, press } = useVoiceMessage(props)
  const recording = status === "recording"
  return (
    <Button
      variant="ghost"
      size="icon"
      type="button"
      data-status={status}
      aria-pressed={recording}
      aria-label={t(recording ? "ai_chat.stop_recording" : "ai_chat.record_voice_message")}
      disabled={(props.disabled && !recording) || status === "uploading"}
      onClick={press}
      className={cn(
        (recording || status === "error") && "text-danger",
        recording && "animate-pulse",
      )}
    >
      {status === "uploading" ? <Spinner /> : recording ? <Square /> : <Mic />}
    </Button>
  )
}

function useVoiceMessage(props: VoiceMessageButtonProps) {
  const { locale, onTranscript, disabled, voice, visible } = props
  const [status, setStatus] = useState<Status>("idle")
  const held = useRef<VoiceRequest | VoiceLease | null>(null)
  const recording = useRef<Recording | null>(null)
  const gone = useRef(false)
  const latest = useRef({ locale, onTranscript, visible })
  latest.current = { locale, onTranscript, visible }

  const release = () => {
    if (held.current) voice?.releaseVoiceCapture(held.current)
    held.current = null
  }

  useEffect(() => {
    gone.current = false
    return () => {
      gone.current = true
      recording.current?.discard()
      recording.current = null
      if (held.current) voice?.releaseVoiceCapture(held.current)
      held.current = null
    }
  }, [voice])

  // What was said until then is still written down.
  // biome-ignore lint/correctness/useExhaustiveDependencies: only leaving ends a recording.
  useEffect(() => {
    if (!visible && recording.current) void finish(recording.current)
  }, [visible])

  async function start() {
    const request = voice?.requestVoiceCaptureAccess("mic")
    if (!request) return
    held.current = request
    const lease = await request.result
    if (held.current !== request) return
    held.current = lease || null
    if (!lease) return
    try {
      const started = await startRecording()
      // The grower may have left while the host was asking for the microphone.
      if (gone.current || !latest.current.visible) {
        started.discard()
        return release()
      }
      recording.current = started
      setStatus("recording")
    } catch {
      release()
      setStatus("error")
    }
  }

  async function finish(current: Recording) {
    recording.current = null
    setStatus("uploading")
    try {
      const audio = await current.finish()
      const lease = held.current
      if (audio.size > 0) {
        if (!voice || lease?.kind !== "lease") throw new Error("VOICE_LEASE_MISSING")
        const { text } = await voice.transcribeAudio(audio, latest.current.locale, lease)
        if (gone.current) return
        if (text && !isSpuriousTranscript(text)) latest.current.onTranscript(text)
      }
      setStatus("idle")
    } catch {
      setStatus("error")
    } finally {
      release()
    }
  }

  function press() {
    if (status === "uploading") return
    if (recording.current) void finish(recording.current)
    else if (!disabled) void start()
  }
  return { status, press }
}
