import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { stateStorage } from "@/core/storage"

export const TTS_VOICES = ["alloy", "echo", "fable", "onyx", "nova", "shimmer"] as const

interface VoiceSettings {
  /** Read-aloud buttons play a reply by themselves. */
  ttsAutoPlay: boolean
  voiceId: string
  speed: number
  /** How a voice call takes turns. */
  mode: "auto" | "manual"
  setTtsAutoPlay(on: boolean): void
  setVoiceId(voiceId: string): void
  setSpeed(speed: number): void
  setMode(mode: "auto" | "manual"): void
}

const clampTtsSpeed = (speed: number) => Math.min(1.5, Math.max(0.5, speed))

export const useVoiceSettingsStore = create<VoiceSettings>()(
  persist(
    (set) => ({
      ttsAutoPlay: false,
      voiceId: "fable",
      speed: 1,
      mode: "auto",
      setTtsAutoPlay: (ttsAutoPlay) => set({ ttsAutoPlay }),
      setVoiceId: (voiceId) => set({ voiceId }),
      setSpeed: (speed) => set({ speed: clampTtsSpeed(speed) }),
      setMode: (mode) => set({ mode }),
    }),
    { name: "ai-chat-voice-settings", version: 0, storage: createJSONStorage(() => stateStorage) },
  ),
)
