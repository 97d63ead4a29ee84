import { lazyPart } from "@/core/lazy"

export const CO2Tab = lazyPart(() => import("./CO2Tab").then((m) => m.CO2Tab))
export const FanTab = lazyPart(() => import("./FanTab").then((m) => m.FanTab))

/** The cards alone, for a read-only look at values that aren't the controller's. */
export const Co2Cards = lazyPart(() => import("./Co2Cards").then((m) => m.Co2Cards))
export const FanCards = lazyPart(() => import("./FanCards").then((m) => m.FanCards))
