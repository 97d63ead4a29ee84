export {
  type FwComponentId,
  type FwOtaEvent,
  type FwOtaPush,
  useFwOtaEventsStore,
} from "./fwOtaEvents"
export { isOnlineRssi } from "./model/presence"
export {
  type ControllerVariant,
  filterProfileOptions,
  variantFromDashboardId,
} from "./model/profiles"
export { isFan32ARestAvailable, setRelayState } from "./relay"
export { useIsOnline } from "./useIsOnline"
export { useRelayNews } from "./useRelayNews"
