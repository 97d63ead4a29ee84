export { fetchTelemetryStats, type TelemetryStatsRequest } from "./fetchTelemetryStats"
export { TelemetryError, type TelemetryErrorCode } from "./model/error"
export { METRIC_COLORS } from "./model/metricColors"
export {
  type CanonicalSensorKey,
  canonicalSensorKey,
  isValidSensorValue,
  listSensorMetaKeys,
  type SensorMeta,
  sensorDecimals,
} from "./model/sensors"
export {
  normalizeIsoTimestamp,
  readTimestamp,
  type SensorSeries,
  statsToSeries,
  type TelemetryStats,
  type TrendPoint,
} from "./model/series"
