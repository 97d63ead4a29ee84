import { useCallback } from "react"
import { errorMessageOr, getApiErrorDetail } from "@/core/log"
import { hasNetwork } from "@/core/platform"
import { i18n, useTranslation } from "@/i18n"
import { isHttpError } from "./httpError"

const failedOffline = new WeakSet<object>()

/** Remembers why a request got no answer: by the time it is told, the network may be back. */
export function noteIfOffline(error: object): void {
  if (isHttpError(error) && !error.response && !hasNetwork()) failedOffline.add(error)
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

/**
 * What a failure says for itself, for texts that name the reason. A request library's own words
 * ("status code 500") mean nothing to a grower: the service's message stands for them, or ours.
 */
export function failureReason(error: unknown, otherwise?: string): string {
  if (!isHttpError(error) && !isFailedFetch(error)) return errorMessageOr(error, otherwise)
  const status = isHttpError(error) ? error.response?.status : undefined
  return getApiErrorDetail(error) || i18n.t(textOfStatus(status))
}

function textOfStatus(status: number | undefined) {
  if (!status) return "common.no_answer"
  return status === 429 ? "common.too_many" : "common.service_failed"
}

// What fetch and dynamic imports throw without an answer, in the words of the three browser engines.
const isFailedFetch = (error: unknown) =>
  error instanceof TypeError && /failed to fetch|load failed|networkerror/i.test(error.message)
