/*
 * Turns an error of unknown type into a translated alert, so callers can pass their error field
 * without checking it first.
 */
import { useTranslation } from "@/i18n"
import { errorTextKey } from "./model/errorTexts"

/** Nothing without an error. */
export function ReceiverErrorText({ error }: { error: unknown }) {
  const { t } = useTranslation()
  // Compares with null and undefined instead of testing for falsy values: an empty string or 0
  // still counts as an error and gets the general text.
  if (error === null || error === undefined) return null
  return (
    <p role="alert" className="text-destructive">
      {t(errorTextKey(error))}
    </p>
  )
}
