/*
 * Reads and changes the triggers of a device over HTTP. Each exported call hands `orDemo` two ways
 * to answer: the request, which is tried first, and a demo function, used when the request fails
 * in end-to-end mode. Outside that mode the error goes on to the caller.
 */
import { readableRecords } from "@/core/answers"
import { isEndToEndMode } from "@/core/config"
import { devicePath } from "@/core/deviceApi"
import { client, pathSegment } from "@/core/http"
import { type TriggerRecord, type TriggerUpdate, triggerRecord } from "./model/trigger"

/**
 * The demo module is imported only after such a failure, so a normal session doesn't load it.
 */
async function orDemo<Answer>(
  call: () => Promise<Answer>,
  demo: (triggers: typeof import("./demoTriggers")) => Answer,
): Promise<Answer> {
  try {
    return await call()
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return demo(await import("./demoTriggers"))
  }
}

export function getDeviceTriggers(deviceId: string): Promise<TriggerRecord[]> {
  return orDemo(
    async () => {
      const { data } = await client.get(`${devicePath(deviceId)}/triggers`)
      // An answer without a list has to fail here, or it could pass for a device that has no
      // triggers.
      if (!Array.isArray(data?.triggers)) throw new Error("Invalid triggers response")
      return readableRecords(triggerRecord, data.triggers)
    },
    (demo) => demo.e2eGetTriggers(deviceId),
  )
}

export function putDeviceTrigger(
  deviceId: string,
  subref: string,
  update: TriggerUpdate,
): Promise<void> {
  // Colons go into the path as they are: "alarm:t1" ends up as `/triggers/alarm:t1`.
  const segment = pathSegment(subref).replaceAll("%3A", ":")
  return orDemo(
    async () => {
      await client.put(`${devicePath(deviceId)}/triggers/${segment}`, update)
    },
    (demo) => demo.e2ePutTrigger(deviceId, subref, update),
  )
}

export function bulkAssignDeviceTriggers(
  deviceId: string,
  subrefs: string[],
  masterSlug: string | null,
): Promise<number> {
  return orDemo(
    async () => {
      const { data } = await client.put(`${devicePath(deviceId)}/triggers-bulk`, {
        subrefs,
        master_slug: masterSlug,
      })
      return data.assigned
    },
    (demo) => demo.e2eBulkAssign(deviceId, subrefs, masterSlug),
  )
}
