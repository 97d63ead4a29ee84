export { useVoiceCall } from "./useVoiceCall"
export { VoiceCallOverlay } from "./VoiceCallOverlay"
