export { DeviceIcon } from "./DeviceIcon"
export { resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "./resolve"
