export {
  type ApiRequestOptions,
  answeredIdentity,
  client,
  getAuthTokenFromStorage,
  refreshAuthForV3,
  renewAccessToken,
} from "./client"
export {
  type ApiErrorDetail,
  contentOf,
  type HttpError,
  isAnswerLost,
  isHttpError,
  isWebPageAnswer,
} from "./httpError"
export { beginV3LocalStage, isV3LocalStageActive } from "./localStage"
export { channelsUrl, type PageAddress, pathSegment } from "./model/addresses"
export { failureReason, isOffline, useFailureText } from "./offline"
