import { queryOptions, useQueries, useQuery } from "@tanstack/react-query"
import { z } from "zod"
import {
  EXIT_NUMBERS,
  EXITS_KEYS,
  type ExitsValues,
  exitNameKey,
  exitsValidationSchema,
  GENERAL_KEYS,
  type GeneralValues,
  generalReportedSchema,
  updateGeneral,
} from "@/controller/fields"
import {
  type SetpointDocument,
  setpointRead,
  useSetpointMutation,
  useSetpointQuery,
} from "@/controller/setpoint"
import { useTranslation } from "@/i18n"

export interface ExitNamesAndProfiles {
  names: Readonly<Record<number, string>>
  profiles: Readonly<Record<number, string>>
}

const NOTHING_KNOWN: ExitNamesAndProfiles = Object.freeze({
  names: Object.freeze({}),
  profiles: Object.freeze({}),
})

function namesAndProfiles({ targets }: SetpointDocument): ExitNamesAndProfiles {
  const names: Record<number, string> = {}
  const profiles: Record<number, string> = {}
  for (const n of EXIT_NUMBERS) {
    const name = targets?.[exitNameKey(n)]
    const profile = targets?.[`e${n}_profile`]
    if (typeof name === "string" && name !== "") names[n] = name
    if (typeof profile === "string") profiles[n] = profile
  }
  return { names, profiles }
}

const namesQuery = (deviceId: string) =>
  queryOptions({
    ...setpointRead(deviceId),
    select: namesAndProfiles,
    staleTime: Number.POSITIVE_INFINITY,
    refetchOnMount: false,
  })

export function useExitNamesAndProfiles(
  deviceId: string | undefined,
  enabled = true,
  live = false,
): ExitNamesAndProfiles {
  const { data } = useQuery({
    ...namesQuery(deviceId ?? ""),
    enabled: enabled && Boolean(deviceId),
    ...(live ? { staleTime: 0, refetchOnMount: "always", refetchInterval: 5000 } : {}),
  })
  return data ?? NOTHING_KNOWN
}

export const useExitNames = (deviceId: string | undefined, enabled = true) =>
  useExitNamesAndProfiles(deviceId, enabled).names

/** The names of several controllers' exits, by the controller's id. */
export const useExitNamesOfAll = (deviceIds: readonly string[]) =>
  useQueries({
    queries: deviceIds.map(namesQuery),
    combine: (results): Record<string, ExitNamesAndProfiles["names"]> =>
      Object.fromEntries(deviceIds.map((id, index) => [id, results[index]?.data?.names ?? {}])),
  })

const exitsReportedSchema = z
  .object(
    Object.fromEntries(
      Object.entries(exitsValidationSchema.shape).map(([key, rule]) => [
        key,
        /^exit\d_t\d+_o(n|ff)_[hms]$/.test(key) ? rule.and(z.int()) : rule,
      ]),
    ),
  )
  .partial()

export const useExitsSetpointValues = (deviceId: string) =>
  useSetpointQuery<ExitsValues>(deviceId, EXITS_KEYS, { schema: exitsReportedSchema })

export const useGeneralSetpointValues = (deviceId: string) =>
  useSetpointQuery<GeneralValues>(deviceId, GENERAL_KEYS, { schema: generalReportedSchema })

export function useGeneralSettingsSave(deviceId: string) {
  const { t } = useTranslation()
  return useSetpointMutation(deviceId, {
    updateFn: updateGeneral,
    successMessage: t("velkor_fan.settings_saved.general", "General settings saved successfully"),
    errorFallback: t("velkor_fan.settings_not_saved.general", "Failed to save General settings"),
  })
}
