import { createPeakHoldFollower } from "./level"

export interface VoiceActivitySettings {
  /** The lowest level that counts as a voice. */
  threshold: number
  silenceMs: number
  minSpeechMs: number
}

export const VOICE_ACTIVITY_DEFAULTS: VoiceActivitySettings = {
  threshold: 0.025,
  silenceMs: 1500,
  minSpeechMs: 200,
}

/** Tells when somebody begins to speak and when they have finished. */
export function createVoiceActivityDetector(settings = VOICE_ACTIVITY_DEFAULTS) {
  let speaking = false
  let candidate: number | null = null
  let lastVoiced = 0
  const reset = () => {
    speaking = false
    candidate = null
  }
  return {
    reset,
    /** A voice must be twice as loud as the room, or a fan would speak without end. */
    feed(level: number, now: number, roomLevel = 0): "speech-start" | "speech-end" | undefined {
      const voiced = level >= Math.max(settings.threshold, 2 * roomLevel)
      if (speaking) {
        if (voiced) lastVoiced = now
        if (now - lastVoiced < settings.silenceMs) return
        reset()
        return "speech-end"
      }
      if (!voiced) candidate = null
      else {
        candidate ??= now
        if (now - candidate < settings.minSpeechMs) return
        speaking = true
        lastVoiced = now
        return "speech-start"
      }
    },
  }
}

const ROOM_MEMORY_MS = 5000
const GAP_MS = 60
const STARTING_MS = 1000
const SETTLING_MS = 150

/**
 * The quietest level of the last seconds. It falls in the short gaps between words, so that a long
 * sentence doesn't pass for the room's noise.
 */
export function createRoomLevel() {
  const follower = createPeakHoldFollower(GAP_MS)
  /** Rising levels: the first is the quietest. */
  const quiet: { level: number; at: number }[] = []
  let openedAt: number | null = null
  let soundSince: number | null = null
  return (rms: number, now: number): number => {
    const level = follower.push(rms, now)
    // A microphone gives silence until it has started, which says nothing about the room.
    openedAt ??= now
    if (rms > 0 || now - openedAt > STARTING_MS) soundSince ??= now
    if (soundSince === null || now - soundSince < SETTLING_MS) return 0
    while ((quiet.at(-1)?.level ?? -1) >= level) quiet.pop()
    quiet.push({ level, at: now })
    while ((quiet[0]?.at ?? now) < now - ROOM_MEMORY_MS) quiet.shift()
    return quiet[0]?.level ?? 0
  }
}
