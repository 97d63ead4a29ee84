export {
  type NotificationPermission,
  notificationPermissionState,
} from "./model/notificationPermission"
export { pushChannelIdFor } from "./model/pushChannels"
export { initNativeShell } from "./nativeShell"
export { initPush } from "./push"
export { installPushForUser } from "./pushForUser"
export { type PushRegistration, registerPush } from "./pushSubscription"
