import { useQueryClient } from "@tanstack/react-query"
import { type ReactNode, useEffect, useEffectEvent, useState } from "react"
import { useNavigate } from "react-router"
import { useStore } from "zustand"
import { routeForTab } from "@/core/navigation"
import { TargetLinkHost } from "@/provisioning/targetLink"
import { ClaimCountdownOverlay } from "./ClaimCountdownOverlay"
import { type ProvisioningFlow, startProvisioningFlow } from "./flow"
import { SERVER_NOT_REACHED } from "./model/flowSnapshot"

/** `children` stand in the bar below the scene, after the flow's own buttons. */
export function ProvisioningV3Flow({ children }: { children: ReactNode }) {
  const cache = useQueryClient()
  const navigate = useNavigate()
  const [flow, setFlow] = useState<ProvisioningFlow | null>(null)
  const openDevices = useEffectEvent(() => {
    void cache.invalidateQueries({ queryKey: ["devices"] })
    navigate(routeForTab("devices"))
  })

  useEffect(() => {
    const started = startProvisioningFlow(() => openDevices())
    setFlow(started)
    return () => started.leave()
  }, [])

  return flow ? <RunningFlow flow={flow}>{children}</RunningFlow> : null
}

function RunningFlow({ flow, children }: { flow: ProvisioningFlow; children: ReactNode }) {
  const { snapshot, waitUntil } = useStore(flow.view)
  const { interruption, phase } = snapshot
  const notReached =
    interruption?.phase === "server" && interruption.message === SERVER_NOT_REACHED.message
  return (
    <>
      <TargetLinkHost snapshot={snapshot} onIntent={({ intent }) => flow.dispatch(intent)} />
      <div className="flex flex-wrap items-center gap-x-2 gap-y-1 border-t bg-card px-3 py-1.5">
        {children}
        <ClaimCountdownOverlay
          waitUntil={waitUntil}
          onRetryPassword={notReached ? flow.retryPassword : undefined}
          onBack={phase === "wifi" && !interruption ? flow.goBack : undefined}
        />
      </div>
    </>
  )
}
