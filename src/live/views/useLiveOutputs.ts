import { useState } from "react"
import { dictionary } from "./model/dictionary"
import {
  mergeTimedValues,
  NO_VALUES,
  outputsToTimedValues,
  type TimedValues,
} from "./model/timedValues"
import { useBatched } from "./useBatched"
import { useSubscribedSocket } from "./useSubscribedSocket"

export type LiveOutputs = Readonly<Record<string, TimedValues>>

export function useLiveOutputs(viewKeys: readonly string[]): LiveOutputs {
  const [live, setLive] = useState<LiveOutputs>(dictionary)

  const receive = useBatched<{ viewKey: string; values: TimedValues }>((items) =>
    setLive((previous) => {
      const next = dictionary(previous)
      for (const { viewKey, values } of items) {
        next[viewKey] = mergeTimedValues(next[viewKey] ?? NO_VALUES, values)
      }
      return next
    }),
  )

  useSubscribedSocket("outputs", "output", viewKeys, (message) => {
    if (!message.device_id) return
    const values = outputsToTimedValues(message, Date.now())
    if (values.at !== null) receive({ viewKey: String(message.device_id), values })
  })

  return live
}
