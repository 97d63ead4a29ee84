import { devicePath } from "@/core/deviceApi"
import { client } from "@/core/http"
import { toClockDocument } from "../model/answers"

export const fetchDeviceClock = async (deviceId: string) =>
  toClockDocument((await client.get(`${devicePath(deviceId)}/clock`)).data)

export const requestTimeSync = (deviceId: string, body: { tz: number; ts?: number }) =>
  client.post(`${devicePath(deviceId)}/sync-time`, body)

export const requestDayCounter = (deviceId: string, value: number) =>
  client.post(`${devicePath(deviceId)}/day-counter`, { value })
