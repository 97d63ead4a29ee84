export {
  type NotificationPermission,
  notificationPermissionState,
} from "./model/notificationPermission"
export { PUSH_CHANNELS, pushChannelIdFor } from "./model/pushChannels"
export { applySafeAreaInset, initNativeShell } from "./nativeShell"
export { initPush } from "./push"
export { installPushForUser } from "./pushForUser"
export { type PushRegistration, registerPush, unregisterPush } from "./pushSubscription"
