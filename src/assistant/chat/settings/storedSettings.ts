import { kvStorage } from "@/core/storage"

export interface ChatSettings {
  soundEnabled: boolean
  defaultMode: "ask" | "agent"
  theme: "dark" | "light"
  language: "es" | "en"
}

const KEY = "ai-chat-settings"
const SOUND_KEY = "ai-chat-sound-enabled"

export function readChatSettings(): ChatSettings {
  const defaults: ChatSettings = {
    soundEnabled: kvStorage.getRaw(SOUND_KEY) !== "false",
    defaultMode: "ask",
    theme: "dark",
    language: "es",
  }
  const stored = kvStorage.get<Partial<ChatSettings>>(KEY)
  return typeof stored === "object" ? { ...defaults, ...stored } : defaults
}

export function writeChatSettings(settings: ChatSettings): void {
  kvStorage.set(KEY, settings)
  kvStorage.setRaw(SOUND_KEY, String(settings.soundEnabled))
}
