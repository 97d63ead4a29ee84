export {
  type DeviceIdentity,
  getLocalAssistantProfile,
  hasLocalAssistantProfile,
  removeLocalAssistantProfile,
} from "./assistantProfile"
export { getLocalAiInstallationId } from "./installationId"
export { clearTurnJournal, recordTurnInJournal, removeTurnFromJournal } from "./turnJournal"
