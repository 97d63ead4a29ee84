import { isAxiosError } from "axios"
import { isEndToEndMode } from "@/core/config"
import { client } from "@/core/http"
import { TelemetryError } from "./model/error"
import { type TelemetryStats, telemetryStatsSchema } from "./model/series"

export interface TelemetryStatsRequest {
  metrics: { device_id: string; key: string }[]
  start: string
  end: string
  /** How many buckets the range is cut into. */
  resolution?: number
}

function toTelemetryError(error: unknown): TelemetryError {
  if (error instanceof TelemetryError) return error
  if (!isAxiosError(error)) return new TelemetryError("UNKNOWN", { error: String(error) })
  if (error.code === "ECONNABORTED") return new TelemetryError("TIMEOUT")
  if (error.response) return new TelemetryError("HTTP", { status: error.response.status })
  return new TelemetryError("OFFLINE")
}

export async function fetchTelemetryStats({
  metrics,
  start,
  end,
  resolution = 500,
}: TelemetryStatsRequest): Promise<TelemetryStats> {
  if (isEndToEndMode()) {
    const { demoStats } = await import("./demoStats")
    return demoStats({ metrics, start, end, resolution })
  }
  try {
    const { data } = await client.get<unknown>("/telemetry/stats", {
      params: { metrics: JSON.stringify(metrics), start, end, resolution },
    })
    const parsed = telemetryStatsSchema.safeParse(data)
    if (!parsed.success) {
      throw new TelemetryError("SCHEMA_MISMATCH", { issues: parsed.error.issues })
    }
    return parsed.data
  } catch (error) {
    throw toTelemetryError(error)
  }
}
