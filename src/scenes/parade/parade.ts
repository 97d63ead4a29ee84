/**
 * Maps the app's tab and device to the name of a parade context, and reads the silhouette colour
 * from the page's styles. Both functions always return something usable: an unknown tab becomes
 * the overview, a missing colour the built-in grey.
 */
export type ParadeContext =
  "overview" | "area" | "device" | "organizer" | "history" | "ai-chat" | "co2-fan"

const CONTEXT_BY_TAB: Partial<Record<string, ParadeContext>> = {
  rooms: "area",
  devices: "device",
  organizer: "organizer",
  history: "history",
  chat: "ai-chat",
}

export function pickParadeContext(tab: string, deviceType = ""): ParadeContext {
  if (/co2|fan/i.test(deviceType)) return "co2-fan"
  // The own-key check keeps a tab called "toString" from finding the method every object inherits.
  return (Object.hasOwn(CONTEXT_BY_TAB, tab) && CONTEXT_BY_TAB[tab]) || "overview"
}

export function readSilhouetteColor(): string {
  const chosen =
    typeof document === "undefined"
      ? ""
      : getComputedStyle(document.documentElement).getPropertyValue("--silhouette-color").trim()
  return chosen || "rgba(60, 55, 70, 0.7)"
}

type SilhouetteParadeProps = {
  stageWidthPercent?: number
  silhouetteColor?: string
  spawnInterval?: [number, number]
  maxEntities?: number
  initialDelay?: number
  respectReducedMotion?: boolean
  context?: ParadeContext
  className?: string
}

// The strip has no figures yet, so it stays empty.
export function SilhouetteParade(_props: SilhouetteParadeProps) {
  return null
}
