import { useRef, useState } from "react"
import { logger } from "@/core/log"
import type { LanguageCode } from "@/core/preferences"
import { i18n } from "@/i18n"
import { setChatLanguage } from "./chatLanguage"
import { type PreferenceSave, usePreferenceSave } from "./usePreferenceSave"

/**
 * Changes the language in three steps: the stored preference, the interface, the assistant. Each
 * waits for the one before, and "retry" goes on where the last choice came to a stop.
 */
export function useLanguageChoice(): PreferenceSave & { choose(language: LanguageCode): void } {
  const save = usePreferenceSave("language")
  const [isBusy, setBusy] = useState(false)
  const [unheard, setUnheard] = useState(false)
  const running = useRef(false)
  const chosen = useRef<LanguageCode | null>(null)

  async function once(steps: () => Promise<void>): Promise<boolean> {
    if (running.current) return false
    running.current = true
    setBusy(true)
    try {
      await steps()
    } finally {
      running.current = false
      setBusy(false)
    }
    return true
  }

  async function tellAssistant(language: LanguageCode) {
    try {
      await setChatLanguage(language)
      setUnheard(false)
    } catch (error) {
      logger.warn("[settings] the assistant didn't take the language", error)
      setUnheard(true)
    }
  }

  async function apply(language: LanguageCode, isSaved: boolean) {
    if (!isSaved) return
    await i18n.changeLanguage(language)
    await tellAssistant(language)
  }

  return {
    ...save,
    choose(language) {
      void once(async () => {
        chosen.current = language
        setUnheard(false)
        await apply(language, await save.submit(language))
      })
    },
    async retry() {
      const language = chosen.current
      if (!language) return false
      return once(async () => {
        if (unheard) await tellAssistant(language)
        else await apply(language, await save.retry())
      })
    },
    disabled: save.disabled || isBusy,
    isSaving: save.isSaving || isBusy,
    wasSaved: save.wasSaved && !unheard && !isBusy,
    failed: (save.failed || unheard) && !isBusy,
  }
}
