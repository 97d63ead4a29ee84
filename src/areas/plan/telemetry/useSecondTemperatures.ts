import { useState } from "react"
import { normalizeTelemetry } from "@/live/telemetry"
import { useSubscribedSocket } from "@/live/views"

type SecondTemperatures = Readonly<Record<string, { temp2_c: number }>>

/** Controllers send their second temperature with the outputs, never with the other readings. */
export function useSecondTemperatures(deviceKeys: readonly string[]): SecondTemperatures {
  const [byDevice, setByDevice] = useState<SecondTemperatures>({})
  useSubscribedSocket("outputs", "output", deviceKeys, ({ device_id, states }) => {
    const { temp2_c } = normalizeTelemetry(states)
    if (!device_id || temp2_c == null) return
    const key = String(device_id)
    setByDevice((previous) =>
      previous[key]?.temp2_c === temp2_c ? previous : { ...previous, [key]: { temp2_c } },
    )
  })
  return byDevice
}
