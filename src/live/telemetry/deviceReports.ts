import { create } from "zustand"

/**
 * When the device whose dashboard is open last spoke for itself. The service answers polls for an
 * unplugged device too, so the arrival of an answer says nothing about the device.
 */
export const useDeviceReportsStore = create<{ lastReportAt: number }>()(() => ({ lastReportAt: 0 }))
