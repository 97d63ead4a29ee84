import { useOrganizerQuery } from "./useOrganizerQuery"

/** True once the organizer is open and its user has chosen what it starts with. */
export function useOrganizerStarted(): boolean {
  const choice = useOrganizerQuery(
    "legacy-choice",
    (store) => store.scopeState.legacyChoice(),
    null,
  )
  return choice.data !== null
}
