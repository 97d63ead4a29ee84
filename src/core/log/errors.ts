import { toast } from "sonner"
import { logger } from "./logger"

export function errorMessageOr(error: unknown, fallback = "Unknown error"): string {
  if (error instanceof Error && error.message) return error.message
  return typeof error === "string" && error ? error : fallback
}

interface ReportOptions {
  level?: "silent" | "notify" | "critical"
  context?: string
}

export function reportError(error: unknown, { level = "silent", context }: ReportOptions = {}) {
  const message =
    error instanceof Error ? error.message : typeof error === "string" ? error : "Unknown error"
  if (!context) logger.error(message)
  else if (level === "critical") logger.error(`[${context}]`, message, error)
  else logger.error(`[${context}]`, message)
  if (level !== "silent") toast.error(message)
}

/** The service's own message for the user, when its answer carries one. */
export function getApiErrorDetail(error: unknown): string | undefined {
  const detail = (error as { response?: { data?: { detail?: unknown } } } | null | undefined)
    ?.response?.data?.detail
  return typeof detail === "string" ? detail : undefined
}
