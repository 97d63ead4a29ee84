/*
 * Gathers what the inventory screen needs: the polled device list, the state of that read, and the
 * chosen view and collapsed sections, which live only as long as the component.
 */
import { useQuery } from "@tanstack/react-query"
import { useCallback, useState } from "react"
import { useNavigate } from "react-router"
import { type DeviceRecord, deviceListQuery } from "@/core/deviceApi"
import { routeForTab } from "@/core/navigation"
import { DEFAULT_OPERATOR_LAYOUT } from "@/core/operatorConfig"
import { useMediaQuery } from "@/core/platform"

export type InventoryView = "sections" | "list"

const REFRESH_MS = 8000
/**
 * One pixel below the breakpoint, because max-width includes its own value.
 */
const PHONE_WIDTH = `(max-width: ${DEFAULT_OPERATOR_LAYOUT.responsive.tabletBreakpoint - 1}px)`
/**
 * One shared array, so that devices keeps its identity between renders before the first read and
 * effects that depend on it don't run again.
 */
const NO_DEVICES: DeviceRecord[] = []

export function useDeviceInventoryData() {
  const navigate = useNavigate()
  const [view, setView] = useState<InventoryView>("sections")
  const [collapsed, setCollapsed] = useState<ReadonlySet<string>>(new Set())
  const isMobile = useMediaQuery(PHONE_WIDTH)
  const read = useQuery({
    ...deviceListQuery,
    refetchInterval: REFRESH_MS,
  })
  const { data, isSuccess, isFetching, refetch } = read

  const toggleSection = useCallback(
    (key: string) =>
      setCollapsed((previous) => {
        // Copied because React skips the render when it gets the same set back.
        const next = new Set(previous)
        // delete returns false for a key that wasn't there, so one call both opens a collapsed
        // section and detects an open one.
        if (!next.delete(key)) next.add(key)
        return next
      }),
    [],
  )

  return {
    view,
    setView,
    isMobile,
    devices: data ?? NO_DEVICES,
    isSuccess,
    /** Also while the next try waits for the network, or for its turn after an earlier failure. */
    hasFailed: read.isError || read.isPaused || (read.isPending && read.errorUpdateCount > 0),
    /** Why the last read failed. */
    failure: read.error ?? read.failureReason,
    isPending: read.isPending,
    lastReadAt: read.dataUpdatedAt,
    isFetching,
    refetch,
    collapsed,
    toggleSection,
    goToProvisioning: () => navigate(routeForTab("provisioning")),
  }
}
