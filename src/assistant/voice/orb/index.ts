export type { OrbState } from "./model/motion"
export { VoiceOrbCanvas } from "./VoiceOrbCanvas"
