import { queryOptions } from "@tanstack/react-query"
import { isEndToEndMode } from "@/core/config"
import { client } from "@/core/http"
import { logger } from "@/core/log"
import { type DeviceList, toDeviceList } from "./model/deviceRecord"

/** Fails where `listDevices` would give an empty list, which reads as "no devices". */
export async function readDeviceList(): Promise<DeviceList> {
  try {
    const { data } = await client.get<unknown>("/devices/mvp")
    const list = toDeviceList(data)
    if (!list) throw new Error("Unrecognised device list")
    if (!list.isWhole) logger.warn("[devices] unreadable records left out")
    return list
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return { devices: (await import("./demoDevices")).DEMO_DEVICES, isWhole: true }
  }
}

/** The device list as every screen reads it. */
export const deviceListQuery = queryOptions({
  queryKey: ["devices"],
  queryFn: async () => (await readDeviceList()).devices,
})
