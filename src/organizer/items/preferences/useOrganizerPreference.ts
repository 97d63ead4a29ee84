import { useState } from "react"
import { toast } from "sonner"
import { useTranslation } from "@/i18n"
import {
  ORGANIZER_PREFERENCE_DEFAULTS,
  type OrganizerPreferenceName,
  type OrganizerPreferences,
} from "@/organizer/data/records"
import { useOrganizerMutation, useOrganizerQuery } from "@/organizer/data/runtime"

/** A choice shows at once, and goes back when it couldn't be saved. */
export function useOrganizerPreference<Name extends OrganizerPreferenceName>(
  name: Name,
): [OrganizerPreferences[Name], (value: OrganizerPreferences[Name]) => void] {
  type Value = OrganizerPreferences[Name]
  const { t } = useTranslation()
  const stored = useOrganizerQuery<Value>(
    `pref:${name}`,
    (store) => store.preferences.get(name),
    ORGANIZER_PREFERENCE_DEFAULTS[name],
  )
  const [chosen, setChosen] = useState<{ value: Value } | null>(null)
  const write = useOrganizerMutation((store, value: Value) => store.preferences.set(name, value), {
    onError: () => toast.error(t("common.something_went_wrong")),
  })
  return [
    chosen ? chosen.value : stored.data,
    (value) => {
      const choice = { value }
      setChosen(choice)
      // Until the last of several quick choices is saved and read, older ones would flicker through.
      const forget = () => setChosen((latest) => (latest === choice ? null : latest))
      write.mutateAsync(value).then(forget, forget)
    },
  ]
}
