import { client } from "@/core/http"
import type { ClockDocument } from "./model/deviceTime"

export const fetchDeviceClock = async (deviceId: string) =>
  (await client.get<ClockDocument>(`/devices/${deviceId}/clock`)).data

export const requestTimeSync = (deviceId: string, body: { tz: number; ts?: number }) =>
  client.post(`/devices/${deviceId}/sync-time`, body)

export const requestDayCounter = (deviceId: string, value: number) =>
  client.post(`/devices/${deviceId}/day-counter`, { value })
