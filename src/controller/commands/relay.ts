import { type CommandStatus, sendCommand } from "@/core/deviceApi"

export const isFan32ARestAvailable = () => true

export function setRelayState(
  deviceId: string,
  channel: number,
  value: boolean,
): Promise<CommandStatus> {
  return sendCommand(
    deviceId,
    { action: "set_relay", channel, value },
    { intervalMs: 800, timeoutMs: 12_000 },
  )
}
