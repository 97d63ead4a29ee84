import { useEffect, useRef, useState } from "react"
import { createVoiceCall, type VoiceCall, type VoiceCallOptions } from "./voiceCall"

/** One call at a time; it ends with the calling screen, and whenever `host` changes. */
export function useVoiceCall(options: VoiceCallOptions, host: string): VoiceCall {
  const latest = useRef(options)
  latest.current = options
  const [call] = useState(() => createVoiceCall(() => latest.current))
  // biome-ignore lint/correctness/useExhaustiveDependencies: another host is another grower or none.
  useEffect(() => call.hangup, [call, host])
  return call
}
