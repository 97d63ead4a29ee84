import { useState } from "react"
import { logger } from "@/core/log"
import type { TextKey } from "@/i18n"

/** Gives nothing, or the key of what went wrong. */
export type TeamAction = () => Promise<TextKey | null> | Promise<void>

/** One action at a time. What went wrong stays to be read until the next one starts. */
export function useTeamAction(warning: string, failure: TextKey) {
  const [isBusy, setBusy] = useState(false)
  const [errorKey, setErrorKey] = useState<TextKey | null>(null)

  async function attempt(action: TeamAction): Promise<TextKey | null> {
    try {
      return (await action()) ?? null
    } catch (error) {
      logger.warn(warning, error)
      return failure
    }
  }

  /** True when it succeeded. */
  async function run(action: TeamAction): Promise<boolean> {
    setBusy(true)
    setErrorKey(null)
    const key = await attempt(action)
    setErrorKey(key)
    setBusy(false)
    return key === null
  }

  return { isBusy, errorKey, run, clearError: () => setErrorKey(null) }
}
