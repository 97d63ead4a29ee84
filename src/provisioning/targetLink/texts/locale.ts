/*
 * Picks the scene's language and gives the lookup for its texts, in which the input's own messages
 * come before the built-in table.
 */
import type { TargetLinkSnapshot } from "../model/snapshot"
import { type SceneTextKey, TARGETLINK_TEXTS } from "./table"

export interface SceneTexts {
  language: "es" | "en"
  text(key: string): string
}

export function resolveSceneLocale(
  input: Pick<TargetLinkSnapshot, "locale" | "messages">,
): SceneTexts {
  // "en", "en-GB" and "EN_us" give English; everything else, "eng" included, gives Spanish.
  const language = /^en([-_]|$)/i.test(input.locale) ? "en" : "es"
  const column = language === "es" ? 0 : 1
  const own = input.messages ?? {}
  return {
    language,
    text(key) {
      if (Object.hasOwn(own, key)) return own[key] ?? ""
      // An unknown key shows the text for "unavailable" rather than failing.
      const known = Object.hasOwn(TARGETLINK_TEXTS, key) ? (key as SceneTextKey) : "unavailable"
      return TARGETLINK_TEXTS[known][column]
    },
  }
}
