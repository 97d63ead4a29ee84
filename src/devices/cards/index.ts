export { DeviceCard } from "./DeviceCard"
export { DeviceTable } from "./DeviceTable"
export { DEVICE_TYPE_LABELS, sectionKeyOf, sectionLabelOf } from "./model/deviceType"
