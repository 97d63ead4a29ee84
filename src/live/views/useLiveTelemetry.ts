import { useState } from "react"
import { serviceNow } from "@/core/clock"
import { createReportOrder, normalizeTelemetry, type TelemetryMap } from "@/live/telemetry"
import { dictionary } from "./model/dictionary"
import { usePersistedTelemetryStore } from "./persistedTelemetry"
import { useBatched } from "./useBatched"
import { useSubscribedSocket } from "./useSubscribedSocket"

export type LiveValues = Readonly<Record<string, TelemetryMap>>

interface Report {
  viewKey: string
  fields: [string, number | boolean][]
  ts: number
}

/** The latest values that each device sent since the screen opened. */
export function useLiveTelemetry(viewKeys: readonly string[]): LiveValues {
  const [live, setLive] = useState<LiveValues>(dictionary)
  const [accepts] = useState(createReportOrder)

  const receive = useBatched<Report>((items) => {
    setLive((previous) => {
      const next = dictionary(previous)
      for (const { viewKey, fields } of items) {
        next[viewKey] = { ...next[viewKey], ...Object.fromEntries(fields) }
      }
      return next
    })
    const store = usePersistedTelemetryStore.getState()
    if (!store.hydrated) return
    store.writeMany(
      items.flatMap(({ viewKey, fields, ts }) =>
        fields.map(([field, value]) => ({ viewKey, field, value, ts })),
      ),
    )
  })

  useSubscribedSocket("telemetry", "telemetry", viewKeys, (message) => {
    const { device_id, metrics, timestamp } = message
    if (!device_id || !metrics) return
    const fields = Object.entries(normalizeTelemetry({ metrics })).filter(
      (field): field is [string, number | boolean] =>
        typeof field[1] === "number" || typeof field[1] === "boolean",
    )
    const viewKey = String(device_id)
    const now = serviceNow()
    if (fields.length > 0 && accepts(viewKey, timestamp, now)) receive({ viewKey, fields, ts: now })
  })

  return live
}
