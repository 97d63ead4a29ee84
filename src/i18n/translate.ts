import type { i18n as I18next } from "i18next"
import { useTranslation as useI18nextTranslation } from "react-i18next"
import { instance } from "./instance"
import type en from "./locales/en"

type PathsOf<Texts> = {
  [Name in keyof Texts & string]: Texts[Name] extends string
    ? Name
    : `${Name}.${PathsOf<Texts[Name]>}`
}[keyof Texts & string]

// Looked up by screens but held by no table, or by the Spanish one alone: the text at the call shows.
type TableLessKey =
  | "velkor_fan.exits.fan_follow_description"
  // Shown only when a language's own table didn't arrive.
  | "settings.language_not_loaded"
  | `velkor_fan.general.preset_${"create" | "apply" | "save" | "rename" | "delete"}_failed`

// Families whose last part is an identifier of the service or the controller.
type OpenKey =
  | `extensions.category_${string}`
  | `logic.cat_${string}`
  | `settings.profile_role_${string}`
  | `tags.entity.${string}`

export type TextKey = PathsOf<typeof en> | TableLessKey | OpenKey

type Values = Record<string, unknown>

export type Translate = (key: TextKey, defaultText?: string | Values, values?: Values) => string

export type Texts = Omit<I18next, "t"> & { t: Translate }

export const i18n = instance as unknown as Texts

export function useTranslation(): { t: Translate; i18n: Texts } {
  const { t } = useI18nextTranslation()
  return { t: t as unknown as Translate, i18n }
}

/** For whole keys that arrive from outside, such as the service's. */
export const tKey = (path: string) => path as TextKey
