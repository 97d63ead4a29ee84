export { type MergeMode, planMerge } from "./model/mergePlan"
export {
  buildLanPreview,
  findLostLabels,
  type LanDomainPreview,
  type LanPreview,
  type LostLabel,
  type RoomName,
} from "./model/preview"
export { checkStagingCounts } from "./stagingCounts"
export { writeStagingRows } from "./stagingRows"
