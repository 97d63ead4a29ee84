import { useServiceClock } from "@/core/clock"

/** The present time, in the steps in which ages are shown. */
export const useFreshnessClock = (): number => useServiceClock(5000)
