import { type QueryClient, useQuery, useQueryClient } from "@tanstack/react-query"
import { useEffect } from "react"
import { toast } from "sonner"
import { deviceReads } from "@/core/deviceApi"
import { failureReason, isAnswerLost } from "@/core/http"
import { hasNetwork } from "@/core/platform"
import { useSendOnce } from "@/core/reads"
import { i18n } from "@/i18n"
import { useDashboardTelemetryStore } from "@/live/telemetry"
import { fetchSetpoint } from "./client"
import {
  hasOtherTargets,
  receivedSlice,
  type SetpointDocument,
  type SetpointPatch,
  type Targets,
} from "./model/document"

export interface ValidationIssue {
  code?: string
  path: readonly PropertyKey[]
  message: string
}

export interface ValidationError {
  issues: readonly ValidationIssue[]
}

export interface ValidationSchema {
  safeParse(value: unknown): { success: boolean; error?: ValidationError }
}

export interface SetpointMutationOptions {
  updateFn(deviceId: string, patch: SetpointPatch): Promise<unknown>
  successMessage: string
  errorFallback: string
  schema?: ValidationSchema
  /** What to validate in place of the bare patch. */
  getValidationValues?(patch: SetpointPatch): object
  validationMessage?(error: ValidationError): string | undefined
}

export const setpointKey = (deviceId: string) => [...deviceReads, deviceId, "setpoint"] as const

/** The same for every reader: the read after a save takes the options of whoever came last. */
export const setpointRead = (deviceId: string) => ({
  queryKey: setpointKey(deviceId),
  queryFn: () => fetchSetpoint(deviceId),
  // The next reading is due before any further attempt would be.
  retry: false,
})

export function useSetpointQuery<V extends object>(
  deviceId: string,
  keys: readonly string[],
  options: { schema?: ValidationSchema } = {},
) {
  return useQuery({
    ...setpointRead(deviceId),
    enabled: deviceId !== "",
    staleTime: Number.POSITIVE_INFINITY,
    refetchInterval: 5000,
    select: (document: SetpointDocument) =>
      receivedSlice(document, keys, options.schema) as Partial<V>,
  })
}

/** Whether the service holds other values than the controller reports. */
export function useHasOtherTargets(deviceId: string, keys: readonly string[]): boolean {
  const { data = false } = useQuery({
    ...setpointRead(deviceId),
    enabled: false,
    select: (document: SetpointDocument) => hasOtherTargets(document, keys),
  })
  return data
}

const NOTHING: Targets = {}

/** Tells a form when another person, or a preset, asked for something else than it saved. */
export function useTargetNews(
  deviceId: string,
  keys: readonly string[],
  noteTargets: (targets: Targets) => void,
): Targets {
  const { data = NOTHING } = useQuery({
    ...setpointRead(deviceId),
    enabled: false,
    select: ({ targets }: SetpointDocument): Targets =>
      Object.fromEntries(keys.map((key) => [key, targets?.[key] ?? null])),
  })
  useEffect(() => {
    noteTargets(data)
  }, [data, noteTargets])
  return data
}

export function isNetworkError(error: unknown): boolean {
  if (!(error instanceof Error)) return false
  return /network|fetch|timeout/.test(error.message) || !hasNetwork()
}

function validate(patch: SetpointPatch, options: SetpointMutationOptions): void {
  const checked = options.schema?.safeParse(options.getValidationValues?.(patch) ?? patch)
  if (!checked?.error) return
  const fields = checked.error.issues.map((issue) => issue.path.join(".")).join(", ")
  throw new Error(
    options.validationMessage?.(checked.error) ||
      i18n.t("velkor_fan.validation_failed", "Validación fallida: {{fields}}", { fields }),
  )
}

function showFailure(error: unknown, fallback: string): void {
  const message = error instanceof Error ? failureReason(error, fallback) : fallback
  toast.error(
    isNetworkError(error)
      ? i18n.t(
          "velkor_fan.network_error",
          "Error de red: {{message}}. Comprueba tu conexión e inténtalo de nuevo.",
          { message },
        )
      : i18n.t("velkor_fan.save_failed_msg", "Error al guardar: {{message}}", { message }),
  )
}

/** Whether the service holds the values all the same. The tab is locked until it has answered. */
const isHeld = (deviceId: string, patch: SetpointPatch): Promise<boolean> =>
  fetchSetpoint(deviceId, 10_000).then(
    ({ targets }) => Object.entries(patch).every(([key, value]) => targets[key] === value),
    () => false,
  )

export async function saveSetpoint(
  cache: QueryClient,
  deviceId: string,
  patch: SetpointPatch,
  options: SetpointMutationOptions,
): Promise<void> {
  const live = useDashboardTelemetryStore.getState()
  const queryKey = setpointKey(deviceId)
  const keys = Object.keys(patch)
  live.freeze(keys)
  let previous: SetpointDocument | undefined
  let expected: SetpointDocument | undefined
  try {
    // A read already on its way would lay the old values over the ones written here.
    await cache.cancelQueries({ queryKey })
    previous = cache.getQueryData<SetpointDocument>(queryKey)
    if (previous) {
      const targets = { ...previous.targets, ...patch }
      expected = cache.setQueryData<SetpointDocument>(queryKey, { ...previous, targets })
    }
    validate(patch, options)
    await options.updateFn(deviceId, patch).catch(async (error) => {
      if (!isAnswerLost(error) || !(await isHeld(deviceId, patch))) throw error
    })
    toast.success(options.successMessage)
  } catch (error) {
    // What was read since is newer than both.
    if (previous && cache.getQueryData(queryKey) === expected) {
      cache.setQueryData(queryKey, previous)
    }
    showFailure(error, options.errorFallback)
    throw error
  } finally {
    void cache.invalidateQueries({ queryKey })
    live.unfreeze(keys)
  }
}

export function useSetpointMutation(deviceId: string, options: SetpointMutationOptions) {
  const cache = useQueryClient()
  return useSendOnce({
    mutationFn: (patch: SetpointPatch) => saveSetpoint(cache, deviceId, patch, options),
  })
}

export type SetpointMutation = ReturnType<typeof useSetpointMutation>
