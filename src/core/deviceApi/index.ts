import { sendCommand } from "./commands"
import { listDevices } from "./devices"

export {
  CommandPollingTimeoutError,
  getCommandStatus,
  type PollOptions,
  pollCommandStatus,
  postDeviceCommand,
  sendCommand,
} from "./commands"
export {
  type AlarmListParams,
  type AlarmPage,
  ackDeviceAlarm,
  deleteDevice,
  devicePath,
  getDeviceAlarms,
  listDevices,
  putDeviceSetpoint,
  type SetpointAnswer,
  setDeviceDashboard,
  updateDevice,
} from "./devices"
export {
  type CommandStatus,
  type DeviceCommand,
  type DeviceRecord,
  deviceKey,
  type PostedCommand,
} from "./types"

export const deviceService = { listDevices, sendCommand }
