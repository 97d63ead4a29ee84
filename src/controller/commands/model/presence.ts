/** A controller without a negative signal strength has no connection. */
export const isOnlineRssi = (rssi: unknown): boolean =>
  typeof rssi === "number" && Number.isFinite(rssi) && rssi < 0
