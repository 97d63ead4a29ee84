export {
  askForStatus,
  CommandPollingTimeoutError,
  getCommandStatus,
  postDeviceCommand,
  sendCommand,
} from "./commands"
export { deviceListQuery, deviceReads, readDeviceList } from "./deviceList"
export {
  type AlarmListParams,
  type AlarmPage,
  ackDeviceAlarm,
  deleteDevice,
  devicePath,
  getDeviceAlarms,
  listDevices,
  putDeviceSetpoint,
  setDeviceDashboard,
  updateDevice,
} from "./devices"
export { type DeviceList, toDeviceList } from "./model/deviceRecord"
export {
  type CommandStatus,
  type DeviceCommand,
  type DeviceRecord,
  dashboardIdOf,
  deviceKey,
  type PostedCommand,
} from "./types"
export { useDeviceName } from "./useDeviceName"
