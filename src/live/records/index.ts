export type { DeviceRecord } from "@/core/deviceApi"
export { forgetDevicePlace } from "./forgetDevice"
export {
  DEVICE_STATUS_BORDER_CLASSES,
  type DeviceStatus,
  getDeviceStatus,
} from "./model/status"
export { computeVpdKpa } from "./model/vpd"
export type { LocalDevice } from "./syncDevices"
export { useLocalDevices } from "./useLocalDevices"
