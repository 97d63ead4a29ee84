import { useState } from "react"
import { serviceNow } from "@/core/clock"
import { createReportOrder } from "@/live/telemetry"
import { dictionary } from "./model/dictionary"
import { followTimedValues, outputsToTimedValues, type TimedValues } from "./model/timedValues"
import { useBatched } from "./useBatched"
import { useSubscribedSocket } from "./useSubscribedSocket"

export type LiveOutputs = Readonly<Record<string, TimedValues>>

export function useLiveOutputs(viewKeys: readonly string[]): LiveOutputs {
  const [live, setLive] = useState<LiveOutputs>(dictionary)
  const [accepts] = useState(createReportOrder)

  const receive = useBatched<{ viewKey: string; values: TimedValues }>((items) =>
    setLive((previous) => {
      const next = dictionary(previous)
      for (const { viewKey, values } of items) {
        next[viewKey] = followTimedValues(next[viewKey], values)
      }
      return next
    }),
  )

  useSubscribedSocket("outputs", "output", viewKeys, (message) => {
    if (!message.device_id) return
    const viewKey = String(message.device_id)
    const now = serviceNow()
    const values = outputsToTimedValues(message, now)
    if (values.at === null || !accepts(viewKey, message.reported_at, now)) return
    receive({ viewKey, values })
  })

  return live
}
