export type VoiceCallState =
  "idle" | "listening" | "transcribing" | "thinking" | "speaking" | "error"

export type VoiceCallEvent =
  | "START"
  | "SPEECH_END"
  | "NO_SPEECH"
  | "TRANSCRIBED"
  | "REPLY_DONE"
  | "AUDIO_DONE"
  | "BARGE_IN"
  | "RETRY"
  | "HANGUP"
  | "ERROR"

const VOICE_CALL_TRANSITIONS: Record<
  VoiceCallState,
  Partial<Record<VoiceCallEvent, VoiceCallState>>
> = {
  idle: { START: "listening" },
  listening: { SPEECH_END: "transcribing", NO_SPEECH: "listening" },
  transcribing: { TRANSCRIBED: "thinking", NO_SPEECH: "listening" },
  thinking: { REPLY_DONE: "speaking" },
  speaking: { AUDIO_DONE: "listening", BARGE_IN: "listening" },
  error: { RETRY: "listening" },
}

export function nextVoiceCallState(state: VoiceCallState, event: VoiceCallEvent): VoiceCallState {
  if (event === "HANGUP") return "idle"
  if (event === "ERROR") return "error"
  return VOICE_CALL_TRANSITIONS[state][event] ?? state
}
