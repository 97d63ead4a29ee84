import { useState } from "react"
import { type UserPreferences, usePreferencesStore } from "@/core/preferences"

export interface PreferenceSave {
  submit(value: unknown): Promise<boolean>
  retry(): Promise<boolean>
  disabled: boolean
  isSaving: boolean
  wasSaved: boolean
  failed: boolean
  /** False for a failure from before this screen was opened: what was chosen then is forgotten. */
  canRetry: boolean
}

/** Saves one preference on its own; the store allows one save at a time for all of them. */
export function usePreferenceSave(key: keyof UserPreferences & string): PreferenceSave {
  const [submitted, setSubmitted] = useState<{ value: unknown } | null>(null)
  const loadStatus = usePreferencesStore((state) => state.preferencesLoadStatus)
  const saveStatus = usePreferencesStore((state) => state.preferencesSaveStatus)
  const savingKey = usePreferencesStore((state) => state.savingPreferenceKey)
  const savedKey = usePreferencesStore((state) => state.savedPreferenceKey)
  const failedKey = usePreferencesStore((state) => state.failedPreferenceKey)
  const updatePreferences = usePreferencesStore((state) => state.updatePreferences)

  async function submit(value: unknown): Promise<boolean> {
    setSubmitted({ value })
    try {
      return (await updatePreferences({ [key]: value })) === "applied"
    } catch {
      return false
    }
  }

  return {
    submit,
    retry: async () => submitted !== null && submit(submitted.value),
    disabled: loadStatus !== "ready" || saveStatus === "saving",
    isSaving: saveStatus === "saving" && savingKey === key,
    wasSaved: saveStatus === "saved" && savedKey === key,
    failed: saveStatus === "error" && failedKey === key,
    canRetry: submitted !== null,
  }
}
