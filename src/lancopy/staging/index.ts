export { StagingError, StagingVerifyError } from "./errors"
export {
  areasStagingName,
  openStagingDatabase,
  requireStagingName,
  type StagingDatabase,
} from "./stagingDatabase"
export { verifyStagingDatabase } from "./verify"
