import { useTranslation } from "@/i18n"
import { type TrendMetric, trendSparklineInput, useOverviewTrends } from "@/live/trends"
import {
  CO2_STEP,
  lightSensorState,
  type MetricStatus,
  metricStatus,
  temp2Color,
} from "../model/live"
import type { ControllerLiveValues } from "../useControllerLiveValues"
import { Co2DosingStatusCard } from "./Co2DosingStatusCard"
import { ExitsStatusCard } from "./ExitsStatusCard"
import { MetricView } from "./MetricCards"
import { OutputTile } from "./OutputTile"
import { TelemetryToolbar } from "./TelemetryToolbar"
import { VpdCard } from "./VpdCard"
import { useOverviewRange, useOverviewView } from "./viewSettings"

const NO_CO2_SENSOR_TYPES = [1, 2, 65]

interface OverviewTabProps {
  live: ControllerLiveValues
  exitsData: Readonly<Record<string, unknown>> | undefined
  exitNames: Readonly<Record<number, string>>
  deviceOnline?: boolean
  deviceId: string | undefined
}

export function OverviewTab(props: OverviewTabProps) {
  const { live, exitsData, exitNames, deviceOnline = true, deviceId } = props
  const { t } = useTranslation()
  const { value: view, toggle: toggleView } = useOverviewView(deviceId)
  const { value: hours, toggle: toggleHours } = useOverviewRange(deviceId)
  const trends = useOverviewTrends({ deviceId: deviceId ?? "", hours, enabled: view === "chart" })
  const trendOf = (metric: TrendMetric) => trendSparklineInput(metric, trends, hours)

  const { temperature, humidity, temperature2, co2, sensorsStale } = live
  const hasCo2Sensor = !NO_CO2_SENSOR_TYPES.includes(Number(live.sensorType))
  const sensor = hasCo2Sensor
    ? t("velkor_fan.overview.sensor_1", "Sensor 1")
    : t("velkor_fan.overview.sensor_2", "Sensor 2")
  const offline = t("velkor_fan.offline", "Offline")
  const textOf = (status: MetricStatus) =>
    status && { offline, disconnected: t("velkor_fan.not_connected", "No conn.") }[status]
  const statusOf = (value: number | undefined) =>
    textOf(metricStatus(deviceOnline, value, sensorsStale))
  const outputStatus = deviceOnline ? undefined : offline
  const hasClimate = !statusOf(temperature) && !statusOf(humidity)
  const temperatureLabel = t("velkor_fan.temperature", "Temperature")

  return (
    <div className="@container space-y-3">
      <Co2DosingStatusCard
        step={deviceOnline ? live.co2Step : CO2_STEP.EMPTY}
        status={outputStatus}
        operatingMode={live.operatingMode}
        dayMode={live.dayMode}
        isSaving={live.isSaving}
      />
      <TelemetryToolbar
        view={view}
        onToggleView={toggleView}
        hours={hours}
        onToggleHours={toggleHours}
        lightSensor={lightSensorState(deviceOnline, live.lightSensorPct, sensorsStale)}
      />
      <div className="grid gap-3 lg:grid-cols-4 @2xs:max-lg:grid-cols-2 @2xs:[&>:last-child:nth-child(odd)]:col-span-2">
        <MetricView
          view={view}
          trend={trendOf("temp")}
          value={temperature}
          max={40}
          colour={live.tempColor}
          unit="°C"
          label={temperatureLabel}
          sublabel={sensor}
          status={statusOf(temperature)}
        />
        <MetricView
          view={view}
          trend={trendOf("humidity")}
          value={humidity}
          max={100}
          colour={live.humColor}
          unit="%"
          label={t("velkor_fan.humidity", "Humidity")}
          sublabel={sensor}
          status={statusOf(humidity)}
        />
        <MetricView
          view={view}
          trend={trendOf("temp2")}
          value={temperature2}
          max={40}
          colour={temperature2 === undefined ? "var(--muted)" : temp2Color(temperature2)}
          unit="°C"
          label={temperatureLabel}
          sublabel={t("velkor_fan.overview.temperature_sensor", "Temperature sensor")}
          status={statusOf(temperature2)}
        />
        {hasCo2Sensor && (
          <MetricView
            view={view}
            trend={trendOf("co2")}
            value={co2}
            spring="fast"
            max={5000}
            colour={live.co2StrokeColor}
            unit=""
            label="CO₂"
            decimals={0}
            sublabel={sensor}
            status={statusOf(co2)}
          />
        )}
      </div>
      <VpdCard
        temperature={hasClimate ? temperature : undefined}
        humidity={hasClimate ? humidity : undefined}
        view={view}
        trend={trendOf("vpd")}
      />
      <div className="grid grid-cols-3 gap-3">
        <OutputTile
          kind="fan"
          value={live.fanInPct}
          label={t("velkor_fan.fan_in", "Fan in")}
          status={outputStatus}
        />
        <OutputTile
          kind="light"
          value={live.lightPct}
          label={t("velkor_fan.light_label", "Light")}
          status={outputStatus}
        />
        <OutputTile
          kind="fan"
          value={live.fanOutPct}
          label={t("velkor_fan.fan_out", "Fan out")}
          status={outputStatus}
        />
      </div>
      <ExitsStatusCard relays={live.relays} values={exitsData} names={exitNames} />
    </div>
  )
}
