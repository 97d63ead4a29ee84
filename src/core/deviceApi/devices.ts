import { isEndToEndMode } from "@/core/config"
import { client, pathSegment } from "@/core/http"
import type { DeviceRecord } from "./types"

/** Where the service keeps everything about one device. */
export function devicePath(deviceId: string): string {
  return `/devices/${pathSegment(deviceId)}`
}

export async function listDevices(): Promise<DeviceRecord[]> {
  try {
    const { data } = await client.get("/devices/mvp")
    const list: unknown = Array.isArray(data) ? data : data?.devices
    // A new controller is also found by a record that lacks what the screens need.
    return Array.isArray(list) ? list.filter((device) => typeof device === "object" && device) : []
  } catch (error) {
    if (!isEndToEndMode()) throw error
    return (await import("./demoDevices")).DEMO_DEVICES
  }
}

export async function updateDevice(deviceId: string, body: object): Promise<void> {
  await client.put(devicePath(deviceId), body)
}

export async function setDeviceDashboard(deviceId: string, dashboardId: string): Promise<void> {
  await updateDevice(deviceId, { driver_config: { dashboard_id: dashboardId } })
}

export async function deleteDevice(deviceId: string): Promise<void> {
  await client.delete(devicePath(deviceId))
}

export interface AlarmListParams {
  active_only?: boolean
  page?: number
  size?: number
}

export interface AlarmPage<Alarm> {
  items: Alarm[]
  total?: number
}

export async function getDeviceAlarms<Alarm = unknown>(
  deviceId: string,
  params?: AlarmListParams,
  timeoutMs?: number,
): Promise<AlarmPage<Alarm>> {
  const path = `${devicePath(deviceId)}/alarms`
  const { data } = await client.get(path, { params, timeout: timeoutMs })
  return data
}

export async function ackDeviceAlarm<Answer = unknown>(
  deviceId: string,
  alarmId: string,
  comment?: string,
): Promise<Answer> {
  const path = `${devicePath(deviceId)}/alarms/${pathSegment(alarmId)}/ack`
  const { data } = await client.post(path, comment ? { comment } : {}, { timeout: 15_000 })
  return data
}

interface SetpointAnswer {
  command_ids?: string[]
  [member: string]: unknown
}

export async function putDeviceSetpoint(
  deviceId: string,
  changes: object,
): Promise<SetpointAnswer> {
  const path = `${devicePath(deviceId)}/setpoint`
  // The browser holds back every read of this address until the answer is there or given up.
  const { data } = await client.put(path, changes, { timeout: 15_000 })
  return data
}
