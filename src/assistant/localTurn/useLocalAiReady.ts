/*
 * Tells a component whether the selected on-device model can answer, by joining stored settings,
 * session and policy with a repeated look at what is in memory. The stores trigger a new render
 * when they change; the memory has to be polled. The cheap identity and variant checks come first,
 * and policy, authorization and profile are evaluated once those hold.
 */
import { useEffect, useState } from "react"
import { isLocalAiAuthorized } from "@/assistant/localAiConsent"
import { readLoadedModel } from "@/assistant/localEngine"
import { useLocalModelStore } from "@/assistant/localModels"
import { getLocalAiInstallationId, hasLocalAssistantProfile } from "@/assistant/localRecords"
import { type LocalModelVariantId, selectedVariantOf } from "@/assistant/localVariants"
import { evaluateLocalAiPolicy } from "@/assistant/workLease"
import { useOperatorConfigStore } from "@/core/operatorConfig"
import { usePreferencesStore } from "@/core/preferences"
import { useAuthStore } from "@/core/session"

const POLL_MS = 1000

/** Whether the on-device model can answer now: allowed, authorized, installed and in memory. */
export function useLocalAiReady({ visible }: { visible: boolean }): boolean {
  const tenantId = useAuthStore(({ user }) => user?.tenant_id)
  const userId = useAuthStore(({ user }) => user?.id)
  const isEnabled = usePreferencesStore(({ localAiEnabled }) => localAiEnabled)
  const variant = usePreferencesStore((state) => selectedVariantOf(state.localAiSelectedVariant))
  const tenantFeatures = useOperatorConfigStore(({ features }) => features)
  const installed = useLocalModelStore(({ status }) => status.installed?.variant)
  const deviceCompatibility = useLocalModelStore(
    ({ compatibility }) => compatibility?.get(variant)?.compatibility.state ?? null,
  )
  const loaded = useLoadedVariant(Boolean(userId) && isEnabled, variant, visible)

  // Right after the user picks another variant, loaded can still name the former one; comparing it
  // with the selection gives false until the next look has finished.
  if (!tenantId || !userId || installed !== variant || loaded !== variant) return false
  const identity = { tenantId, userId }
  return (
    evaluateLocalAiPolicy({ tenantFeatures, userEnabled: isEnabled, deviceCompatibility })
      .allowed &&
    isLocalAiAuthorized(identity) &&
    hasLocalAssistantProfile({ ...identity, deviceId: getLocalAiInstallationId() })
  )
}

/** The selected variant if the phone has it in memory, asked again every second. */
function useLoadedVariant(isWanted: boolean, variant: LocalModelVariantId, visible: boolean) {
  const [loaded, setLoaded] = useState<LocalModelVariantId | null>(null)
  useEffect(() => {
    if (!isWanted) return setLoaded(null)
    // Clearing the timer can't stop a look that is waiting at an await, so this flag keeps an
    // outdated one from setting state or starting a new timer.
    let isCurrent = true
    let timer: ReturnType<typeof setTimeout> | undefined
    async function look() {
      const { initialized, initialize } = useLocalModelStore.getState()
      if (!initialized) await initialize()
      const found = await readLoadedModel()
      // Read again after the awaits, since the installed variant may have changed meanwhile.
      const { installed } = useLocalModelStore.getState().status
      if (!isCurrent) return
      setLoaded(installed?.variant === variant && found?.variant === variant ? variant : null)
      // The next look is timed after this one ends, so slow looks don't pile up. When not visible
      // it looks just once; becoming visible runs the effect again.
      if (visible) timer = setTimeout(look, POLL_MS)
    }
    void look()
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [isWanted, variant, visible])
  return loaded
}
