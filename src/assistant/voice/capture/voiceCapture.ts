import { createRecorder } from "@/assistant/service/speech"
import { createLevelMeter, createVisualAnalyser, type LevelMeter } from "./levelMeter"
import { createPeakHoldFollower } from "./model/level"
import {
  createRoomLevel,
  createVoiceActivityDetector,
  VOICE_ACTIVITY_DEFAULTS,
} from "./model/voiceActivity"
import { ignoreFailure } from "./sharedAudioContext"

const VOICE_AUDIO_CONSTRAINTS: MediaTrackConstraints = {
  echoCancellation: true,
  noiseSuppression: true,
  autoGainControl: true,
}
const MAX_UTTERANCE_MS = 180_000
const MAX_HOLD_MS = 60_000
const MIN_HOLD_MS = 400
const MICROPHONE_SMOOTHING = 0.6

interface VoiceCaptureEvents {
  /** Also while nothing is recorded: somebody talks over what is being played. */
  onSpeechStart(): void
  onSpeechEnd(audio: Blob): void
  /** Without an analyser once the microphone is off. */
  onReady?(analyser: AnalyserNode | null): void
  onError(error: unknown): void
}

export interface VoiceCapture {
  start(): Promise<void>
  /** Listens for the next utterance; one that is being recorded goes on. */
  rearm(): void
  /** Manual: records only between `beginUtterance` and `endUtterance`. */
  setManual(manual: boolean): void
  beginUtterance(): void
  endUtterance(): void
  /** For good. */
  stop(): void
}

interface Recording {
  recorder: MediaRecorder
  startedAt: number
  discarded: boolean
}

interface Microphone {
  stream: MediaStream
  meter: LevelMeter
  visual: AnalyserNode
}

/** Cuts what the microphone hears into utterances. */
export function createVoiceCapture(
  events: VoiceCaptureEvents,
  settings = VOICE_ACTIVITY_DEFAULTS,
): VoiceCapture {
  const detector = createVoiceActivityDetector(settings)
  const follower = createPeakHoldFollower()
  const roomLevel = createRoomLevel()
  let context: AudioContext | null = null
  let microphone: Microphone | null = null
  let recording: Recording | null = null
  let frame = 0
  let holdTimer: ReturnType<typeof setTimeout> | undefined
  let stopped = false
  let manual = false

  function forgetSpeech() {
    detector.reset()
    follower.reset()
  }

  function beginRecording() {
    if (!microphone || stopped || isRunning(recording)) return
    const recorder = createRecorder(microphone.stream)
    const own: Recording = { recorder, startedAt: performance.now(), discarded: false }
    const chunks: Blob[] = []
    recorder.ondataavailable = ({ data }) => {
      if (data.size > 0) chunks.push(data)
    }
    recorder.onstop = () => {
      if (!own.discarded) events.onSpeechEnd(new Blob(chunks, { type: "audio/webm" }))
    }
    recording = own
    forgetSpeech()
    recorder.start()
  }

  function endRecording(discard: boolean) {
    if (!isRunning(recording)) return
    if (discard) recording.discarded = true
    recording.recorder.stop()
  }

  function listen({ meter }: Microphone) {
    const now = performance.now()
    const rms = meter.rms()
    const level = follower.push(rms, now)
    if (manual) return
    const heard = detector.feed(level, now, roomLevel(rms, now))
    if (heard === "speech-start") events.onSpeechStart()
    const isTooLong = isRunning(recording) && now - recording.startedAt > MAX_UTTERANCE_MS
    if (heard === "speech-end" || isTooLong) endRecording(false)
  }

  function listenOn() {
    frame = requestAnimationFrame(listenOn)
    if (microphone) listen(microphone)
  }

  function closeContext() {
    if (context && context.state !== "closed") context.close().catch(ignoreFailure)
  }

  function connect(stream: MediaStream, to: AudioContext): Microphone {
    for (const track of stream.getTracks()) {
      track.addEventListener("ended", () => {
        if (!stopped) events.onError(new Error("mic track ended (permiso revocado)"))
      })
    }
    const source = to.createMediaStreamSource(stream)
    return {
      stream,
      meter: createLevelMeter(to, source),
      visual: createVisualAnalyser(to, source, MICROPHONE_SMOOTHING),
    }
  }

  return {
    async start() {
      if (context) return
      let stream: MediaStream | null = null
      try {
        context = new AudioContext()
        context.resume().catch(ignoreFailure)
        stream = await navigator.mediaDevices.getUserMedia({ audio: VOICE_AUDIO_CONSTRAINTS })
        // The host may have asked the grower for so long that nobody wants to talk any more.
        if (stopped) {
          release(stream)
          return closeContext()
        }
        context.resume().catch(ignoreFailure)
        microphone = connect(stream, context)
        events.onReady?.(microphone.visual)
        if (!manual) beginRecording()
        listenOn()
      } catch (error) {
        if (stream) release(stream)
        microphone = null
        closeContext()
        if (!stopped) events.onError(error)
      }
    },
    rearm() {
      if (!manual) beginRecording()
    },
    setManual(next) {
      if (next === manual) return
      manual = next
      forgetSpeech()
      clearTimeout(holdTimer)
      endRecording(true)
    },
    beginUtterance() {
      beginRecording()
      clearTimeout(holdTimer)
      holdTimer = setTimeout(() => endRecording(false), MAX_HOLD_MS)
    },
    endUtterance() {
      clearTimeout(holdTimer)
      if (recording) endRecording(performance.now() - recording.startedAt < MIN_HOLD_MS)
    },
    stop() {
      if (stopped) return
      stopped = true
      cancelAnimationFrame(frame)
      clearTimeout(holdTimer)
      endRecording(true)
      recording = null
      if (microphone) {
        release(microphone.stream)
        microphone.meter.disconnect()
        microphone.visual.disconnect()
        microphone = null
      }
      events.onReady?.(null)
      closeContext()
    },
  }
}

const isRunning = (recording: Recording | null): recording is Recording =>
  recording !== null && recording.recorder.state !== "inactive"

function release(stream: MediaStream) {
  for (const track of stream.getTracks()) track.stop()
}
