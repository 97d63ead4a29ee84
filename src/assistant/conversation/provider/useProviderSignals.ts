import { useLocalAiReady } from "@/assistant/onDevice/turn"
import { features } from "@/core/config"
import { useOnlineStatus } from "@/core/platform"
import type { ProviderMode, ProviderSignals } from "./model/providerMode"

interface HostWishes {
  providerMode?: ProviderMode
  overrides?: Partial<ProviderSignals>
  /** The host shows the chat; a hidden one needs no news about the on-device model. */
  visible: boolean
}

export function useProviderSignals({
  providerMode,
  overrides,
  visible,
}: HostWishes): ProviderSignals {
  const localAiReady = useLocalAiReady({ visible })
  const { isOnlineStable } = useOnlineStatus()
  return {
    flagsAiChat: features.aiChat,
    localAiReady,
    persistedMode: providerMode,
    online: isOnlineStable,
    ...overrides,
  }
}
