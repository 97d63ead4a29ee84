import { client, isAnswerLost, pathSegment } from "@/core/http"
import { devicePath } from "./devices"
import type { CommandStatus, DeviceCommand, PostedCommand } from "./types"

const FINAL = new Set(["success", "failed", "timeout"])

interface PollOptions {
  intervalMs?: number
  timeoutMs?: number
}

export class CommandPollingTimeoutError extends Error {
  override readonly name = "CommandPollingTimeoutError"
  readonly timeoutMs: number

  constructor(timeoutMs: number) {
    super(`Command status polling timeout (${timeoutMs}ms)`)
    this.timeoutMs = timeoutMs
  }
}

/** Posts a command without waiting for the controller. */
export async function postDeviceCommand(
  deviceId: string,
  command: DeviceCommand,
): Promise<PostedCommand> {
  const path = `${devicePath(deviceId)}/commands`
  const { data } = await client.post(path, command, { timeout: 15_000 })
  return data
}

export async function getCommandStatus(
  deviceId: string,
  commandId: string,
  timeoutMs?: number,
): Promise<CommandStatus> {
  const { data } = await client.get(
    `${devicePath(deviceId)}/commands/${pathSegment(commandId)}/status`,
    { timeout: timeoutMs },
  )
  return data
}

/** Nothing while the service gives no answer: the controller may have obeyed all the same. */
export async function askForStatus(
  ...question: Parameters<typeof getCommandStatus>
): Promise<CommandStatus | undefined> {
  try {
    return await getCommandStatus(...question)
  } catch (error) {
    if (!isAnswerLost(error)) throw error
  }
}

async function pollCommandStatus(
  deviceId: string,
  commandId: string,
  options: PollOptions = {},
): Promise<CommandStatus> {
  const intervalMs = Math.max(0, options.intervalMs ?? 1000)
  const timeoutMs = Math.max(1, options.timeoutMs ?? 15_000)
  const startedAt = performance.now()

  for (;;) {
    const answer = await askForStatus(deviceId, commandId, timeoutMs)
    if (answer && FINAL.has(answer.status)) return answer
    if (performance.now() - startedAt >= timeoutMs) throw new CommandPollingTimeoutError(timeoutMs)
    if (intervalMs > 0) await new Promise((resolve) => setTimeout(resolve, intervalMs))
  }
}

/** Posts a command and waits for its end, which may well be a failure. */
export async function sendCommand(
  deviceId: string,
  command: DeviceCommand,
  options?: PollOptions,
): Promise<CommandStatus> {
  const { command_id } = await postDeviceCommand(deviceId, command)
  return pollCommandStatus(deviceId, command_id, options)
}
