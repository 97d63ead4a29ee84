import { create } from "zustand"
import { createDeviceStoreCache } from "@/controller/setpoint"
import { kvStorage } from "@/core/storage"
import { TREND_HOUR_OPTIONS } from "@/live/trends"

export const OVERVIEW_VIEWS = ["gauge", "numeric", "chart"] as const
export type OverviewView = (typeof OVERVIEW_VIEWS)[number]

interface Choice<Value> {
  value: Value
  toggle(): void
}

export const nextOf = <Value>(options: readonly Value[], value: Value): Value =>
  options[(options.indexOf(value) + 1) % options.length]!

function choiceStores<Value extends string | number>(
  storageKey: string,
  options: readonly Value[],
  initial: Value,
) {
  return createDeviceStoreCache((deviceId) => {
    const key = `${storageKey}:${deviceId}`
    const stored = kvStorage.getRaw(key)
    return create<Choice<Value>>()((set, get) => ({
      value: options.find((option) => String(option) === stored) ?? initial,
      toggle() {
        const value = nextOf(options, get().value)
        kvStorage.setRaw(key, String(value))
        set({ value })
      },
    }))
  })
}

const viewStore = choiceStores<OverviewView>("velkor-overview-view", OVERVIEW_VIEWS, "chart")
const rangeStore = choiceStores<number>("velkor-overview-range", TREND_HOUR_OPTIONS, 3)

export const useOverviewView = (deviceId = "default") => viewStore(deviceId)()
export const useOverviewRange = (deviceId = "default") => rangeStore(deviceId)()
