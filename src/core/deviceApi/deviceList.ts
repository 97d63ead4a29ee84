import { queryOptions } from "@tanstack/react-query"
import { isEndToEndMode } from "@/core/config"
import { client } from "@/core/http"
import { logger } from "@/core/log"
import { type DeviceList, toDeviceList } from "./model/deviceRecord"

function recognised(answer: unknown): DeviceList {
  const list = toDeviceList(answer)
  if (!list) throw new Error("Unrecognised device list")
  return list
}

/** Fails where `listDevices` would give an empty list, which reads as "no devices". */
export async function readDeviceList(): Promise<DeviceList> {
  try {
    const { data } = await client.get<unknown>("/devices/mvp")
    const list = recognised(data)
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
  // The list kept since the last start may be damaged, and every screen would fail over it.
  select: (kept) => recognised(kept).devices,
})

/** Under it stands what is read of single devices: their settings, presets and clocks. */
export const deviceReads = ["device"] as const
