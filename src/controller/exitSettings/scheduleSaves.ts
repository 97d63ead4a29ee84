import { create } from "zustand"
import { buildExitTimerPayload, type ExitTimer } from "@/controller/fields"
import { commandIdsOf, putSetpoint } from "@/controller/setpoint"
import { recordActivity } from "@/core/activity"
import { askForStatus } from "@/core/deviceApi"

const LIMIT_MS = 60_000
const POLL_MS = 1000
const ANSWER_MS = 10_000
const REFUSED = ["failed", "timeout", "superseded"]

const pause = (ms: number) => new Promise<void>((resolve) => setTimeout(resolve, ms))

/** Schedule saves on their way, by device and exit, shared by every open schedule. */
export const useSchedulesInFlight = create<{ keys: ReadonlySet<string> }>(() => ({
  keys: new Set(),
}))

const setInFlight = (change: (keys: Set<string>) => void) =>
  useSchedulesInFlight.setState(({ keys }) => {
    const next = new Set(keys)
    change(next)
    return { keys: next }
  })

interface ScheduleSave {
  deviceId: string
  exitNum: number
  timers: readonly ExitTimer[]
  editedSlots: readonly number[]
  onSent(): void
}

/** Resolves once the controller has taken the whole schedule, or has not. */
export async function sendSchedule(key: string, save: ScheduleSave): Promise<boolean> {
  setInFlight((keys) => keys.add(key))
  const limit = new AbortController()
  const timer = setTimeout(() => limit.abort(), LIMIT_MS)
  const outOfTime = new Promise<boolean>((resolve) => {
    limit.signal.addEventListener("abort", () => resolve(false))
  })
  try {
    return await Promise.race([sendAndFollow(save, limit.signal), outOfTime])
  } catch {
    return false
  } finally {
    clearTimeout(timer)
    setInFlight((keys) => keys.delete(key))
  }
}

async function sendAndFollow(save: ScheduleSave, limit: AbortSignal): Promise<boolean> {
  const { deviceId, exitNum, timers, editedSlots, onSent } = save
  await recordActivity(
    editedSlots.map((slot) => ({
      eventType: "control_touched",
      screenId: "co2_fan.exits",
      deviceId,
      controlId: `exit${exitNum}.timer${slot}.schedule`,
    })),
  )
  const commandIds = commandIdsOf(
    await putSetpoint(deviceId, buildExitTimerPayload(exitNum, timers)),
  )
  if (commandIds.length === 0) return false
  onSent()
  while (!limit.aborted) {
    const statuses = await Promise.all(
      commandIds.map(
        async (id) => (await askForStatus(deviceId, id, ANSWER_MS))?.status ?? "pending",
      ),
    )
    if (statuses.some((status) => REFUSED.includes(status))) return false
    if (statuses.every((status) => status === "success")) return true
    await pause(POLL_MS)
  }
  return false
}
