export {
  formatSensorValue,
  getHistorySensor,
  HISTORY_SENSOR_RAW_KEYS,
  type HistorySensor,
  HistorySensorCatalog,
  type HistorySensorId,
  historySensorRawKeys,
  isHistorySensorId,
  numberFormat,
  type SensorFamily,
} from "./model/catalogue"
export { type HistoryPoint, pointsOfSensor, sensorSeriesFromStats } from "./model/points"
export {
  HISTORY_RANGES,
  type HistoryRangeId,
  type HistorySeriesRef,
  historyRangeMs,
  isHistoryRangeId,
  isSameSeries,
  seriesId,
} from "./model/series"
