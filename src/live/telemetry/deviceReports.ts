import { create } from "zustand"
import { createReportOrder } from "./model/reportOrder"

interface DeviceReportsState {
  /**
   * When the device whose dashboard is open last spoke for itself. The service answers polls for an
   * unplugged device too, so the arrival of an answer says nothing about the device.
   */
  lastReportAt: number
  accepts: ReturnType<typeof createReportOrder>
  /** For the dashboard that opens next. */
  startAnew: () => void
}

export const useDeviceReportsStore = create<DeviceReportsState>()((set) => ({
  lastReportAt: 0,
  accepts: createReportOrder(),
  startAnew: () => set({ lastReportAt: 0, accepts: createReportOrder() }),
}))
