import { createContext } from "react"
import type { DeviceView } from "@/live/views"

/** The devices as they are now, by device key. Apart from the plan, which new readings don't draw anew. */
export const PlanViewsContext = createContext<ReadonlyMap<string, DeviceView>>(new Map())
