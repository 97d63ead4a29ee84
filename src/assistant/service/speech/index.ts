export { spokenText } from "./model/spokenText"
export { isSpuriousTranscript } from "./model/transcript"
export { postSpeechToText, postTextToSpeech } from "./speechCalls"
export { TTS_VOICES, useVoiceSettingsStore } from "./voiceSettings"
