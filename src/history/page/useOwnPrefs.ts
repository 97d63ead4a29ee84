import { useEffect } from "react"
import { NOBODY, useHistoryOwnerKey } from "@/history/lines"
import type { HistorySeriesRef } from "@/history/sensors"
import type { HistoryAreaGroup } from "./model/areaGroups"
import { useHistoryPrefsStore } from "./prefs"

const NO_SERIES: HistorySeriesRef[] = []

/** What the signed-in user chose; somebody else's choices aren't shown. */
export function useOwnPrefs(areas: readonly HistoryAreaGroup[]) {
  const ownerKey = useHistoryOwnerKey()
  const { owner, area, range, series, claim, keepOnly } = useHistoryPrefsStore()
  useEffect(() => {
    if (ownerKey !== NOBODY) claim(ownerKey)
  }, [ownerKey, claim])
  useEffect(() => {
    const keys = areas.flatMap(({ devices }) => devices.map(({ key }) => key))
    if (keys.length > 0) keepOnly(new Set(keys))
  }, [areas, keepOnly])

  const isOwn = owner === ownerKey
  return { range, series: isOwn ? series : NO_SERIES, storedArea: isOwn ? area : null }
}
