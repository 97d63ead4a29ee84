/*
 * Wraps the controller dashboard in its providers. With a device id, the tree sits under a shared
 * query client, and that device's setpoints are fetched anew on mount and whenever the id changes.
 * Without one, the dashboard gets the presets provider only and nothing is prefetched here.
 */
import { QueryClient, QueryClientProvider } from "@tanstack/react-query"
import { memo, type ReactNode, useEffect } from "react"
import { PresetsProvider } from "@/controller/presets"
import { perIdentity, setpointRead } from "@/controller/setpoint"
import { ControllerDashboard, type ControllerDashboardProps } from "./ControllerDashboard"

/** Shared by every open dashboard of one user. */
const dashboardQueryClient = perIdentity(
  () =>
    new QueryClient({
      defaultOptions: {
        queries: {
          staleTime: Number.POSITIVE_INFINITY,
          gcTime: 300_000,
          refetchOnWindowFocus: false,
          refetchOnReconnect: false,
        },
      },
    }),
)

function VelkorFan32AProvider({ deviceId, children }: { deviceId: string; children: ReactNode }) {
  const client = dashboardQueryClient()
  useEffect(() => {
    // `prefetchQuery` doesn't reject when the read fails, so its promise can be dropped; the error
    // stays in the query's state.
    void client.prefetchQuery({
      ...setpointRead(deviceId),
      // What was read when it was last open may have been changed since.
      staleTime: 0,
    })
  }, [client, deviceId])
  return <QueryClientProvider client={client}>{children}</QueryClientProvider>
}

/**
 * The key remounts the whole dashboard when the device changes, so component state kept for one
 * device can't carry over to the next.
 */
const VelkorFan32AComponent = memo((props: ControllerDashboardProps) => (
  <PresetsProvider key={props.deviceId}>
    <ControllerDashboard {...props} />
  </PresetsProvider>
))

export function VelkorFan32A(props: ControllerDashboardProps) {
  const dashboard = <VelkorFan32AComponent {...props} />
  if (!props.deviceId) return dashboard
  return <VelkorFan32AProvider deviceId={props.deviceId}>{dashboard}</VelkorFan32AProvider>
}
