export { DeviceIcon, type DeviceIconProps, type DeviceIconStatus } from "./DeviceIcon"
export { type DeviceLook, resolveDeviceFallbackIcon, resolveDeviceImageUrl } from "./resolve"
