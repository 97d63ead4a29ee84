import { useDashboardTelemetryStore } from "@/live/telemetry"
import { isOnlineRssi } from "./model/presence"

/** Whether the controller whose dashboard is open is connected. */
export const useIsOnline = (): boolean =>
  useDashboardTelemetryStore(({ telemetry }) => isOnlineRssi(telemetry.wifi_rssi))
