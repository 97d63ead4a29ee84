import { lazyPart } from "@/core/lazy"

export const LightTab = lazyPart(() => import("./LightTab").then((m) => m.LightTab))

/** The cards alone, for a read-only look at values that aren't the controller's. */
export const LightCards = lazyPart(() => import("./LightCards").then((m) => m.LightCards))
