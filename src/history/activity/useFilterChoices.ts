import type { ActivityFilterOptions } from "@/core/activity"
import { useTranslation } from "@/i18n"
import type { ActivityFilters } from "./model/filters"
import {
  type ActivityPlaces,
  activityControlLabel,
  activityDeviceName,
  activityScreenLabel,
} from "./model/labels"

export interface FilterChoice {
  member: keyof ActivityFilters
  label: string
  all: string
  allShort: string
  /** What the filter is set to now; null without a restriction. */
  chosen: string | null
  options: { id: string; name: string }[]
}

interface FilterChoicesInput {
  options: ActivityFilterOptions
  filters: ActivityFilters
  places: ActivityPlaces
}

export function useFilterChoices(input: FilterChoicesInput): FilterChoice[] {
  const { options, filters, places } = input
  const { t } = useTranslation()
  const choiceOf = (
    member: keyof ActivityFilters,
    known: readonly string[],
    nameOf: (id: string) => string,
  ) => {
    const value = filters[member]
    // A link may ask for something that nothing has been recorded of yet.
    const ids = value && !known.includes(value) ? [...known, value] : known
    return {
      member,
      chosen: value ? nameOf(value) : null,
      options: ids.map((id) => ({ id, name: nameOf(id) })),
    }
  }
  return [
    {
      ...choiceOf("deviceId", options.deviceIds, (id) => activityDeviceName(id, places, t)),
      label: t("activity.filters.device", "Equipo"),
      all: t("activity.filters.all_devices", "Todos los equipos"),
      allShort: t("activity.filters.all_devices_short", "Todos"),
    },
    {
      ...choiceOf("screenId", options.screenIds, (id) => activityScreenLabel(id, t)),
      label: t("activity.filters.screen", "Pantalla"),
      all: t("activity.filters.all_screens", "Todas las pantallas"),
      allShort: t("activity.filters.all_screens_short", "Todas"),
    },
    {
      ...choiceOf("controlId", options.controlIds, (id) => activityControlLabel(id, t)),
      label: t("activity.filters.control", "Parámetro"),
      all: t("activity.filters.all_controls", "Todos los parámetros"),
      allShort: t("activity.filters.all_controls_short", "Todos"),
    },
  ]
}
