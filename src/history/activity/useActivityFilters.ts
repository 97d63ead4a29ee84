import { useState } from "react"
import { type ActivityFilters, NO_FILTERS } from "./model/filters"

/** Belongs to the screen, so that the filters are still there after a look at another tab. */
export function useActivityFilters(identity: string, preset: Partial<ActivityFilters>) {
  const [chosen, setChosen] = useState({ identity, filters: { ...NO_FILTERS, ...preset } })
  // Another user's filters would name devices that this one has never seen.
  if (chosen.identity !== identity) setChosen({ identity, filters: NO_FILTERS })
  return {
    filters: chosen.filters,
    setFilters: (filters: ActivityFilters) => setChosen({ identity, filters }),
  }
}
