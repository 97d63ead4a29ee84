import type { i18n as I18next } from "i18next"
import { useTranslation as useI18nextTranslation } from "react-i18next"
import { instance } from "./instance"

export type TextKey = string

type Values = Record<string, unknown>

export type Translate = (key: TextKey, defaultText?: string | Values, values?: Values) => string

export type Texts = Omit<I18next, "t"> & { t: Translate }

export const i18n = instance as unknown as Texts

export function useTranslation(): { t: Translate; i18n: Texts } {
  const { t } = useI18nextTranslation()
  return { t: t as unknown as Translate, i18n }
}

/** For keys that come from outside, such as the service's; a key no table holds shows its default. */
export const tKey = (path: string) => path as TextKey
