import { useCallback } from "react"
import { useTranslation } from "@/i18n"
import { isHttpError } from "./httpError"

const failedOffline = new WeakSet<object>()

const isWithoutNetwork = () => typeof navigator !== "undefined" && navigator.onLine === false

/** Remembers why a request got no answer: by the time it is told, the network may be back. */
export function noteIfOffline(error: object): void {
  if (isHttpError(error) && !error.response && isWithoutNetwork()) failedOffline.add(error)
}

/** Whether a request failed because the device had no network. */
export function isOffline(error: unknown): boolean {
  return typeof error === "object" && error !== null && failedOffline.has(error)
}

/** The text for a failed request: that there is no network, or else the caller's own. */
export function useFailureText(): (error: unknown, otherwise: string) => string {
  const { t } = useTranslation()
  return useCallback(
    (error, otherwise) =>
      isOffline(error)
        ? t("common.offline", "No connection. Check your network and try again.")
        : otherwise,
    [t],
  )
}
