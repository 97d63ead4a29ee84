export { createLevelMeter, createVisualAnalyser } from "./levelMeter"
export { timeDomainRms } from "./model/level"
export {
  closeSharedAudioContext,
  getSharedAudioContext,
  warmUpSharedAudioContext,
} from "./sharedAudioContext"
export { createVoiceCapture, type VoiceCapture } from "./voiceCapture"
