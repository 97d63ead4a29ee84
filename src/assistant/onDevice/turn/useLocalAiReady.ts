/*
 * Tells the chat whether a question can be answered on this device, and keeps that answer current.
 * The hook renders again when the selected store values or the authorization change. Meanwhile
 * useModelNews refreshes the model store, from which the installed and loaded variants are read.
 */
import { useEffect, useSyncExternalStore } from "react"
import { isLocalAiAuthorized, subscribeLocalAiAuthorization } from "@/assistant/onDevice/consent"
import { useLocalModelStore } from "@/assistant/onDevice/models"
import { getLocalAiInstallationId, hasLocalAssistantProfile } from "@/assistant/onDevice/records"
import { selectedVariantOf } from "@/assistant/onDevice/variants"
import { evaluateLocalAiPolicy } from "@/assistant/onDevice/workLease"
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
  const loaded = useLocalModelStore((models) => models.loaded)
  // The authorization isn't in one of the stores above, so it needs its own subscription. The
  // snapshot is a boolean, which React compares by value.
  const isAuthorized = useSyncExternalStore(
    subscribeLocalAiAuthorization,
    () => !!tenantId && !!userId && isLocalAiAuthorized({ tenantId, userId }),
  )
  useModelNews(Boolean(userId) && isEnabled, visible)

  // The hooks all stand above this return, since React needs the same ones on every render. A
  // loaded model that isn't the selected variant counts as not ready.
  if (!tenantId || !userId || installed !== variant || loaded !== variant) return false
  const identity = { tenantId, userId }
  return (
    evaluateLocalAiPolicy({ tenantFeatures, userEnabled: isEnabled, deviceCompatibility })
      .allowed &&
    isAuthorized &&
    hasLocalAssistantProfile({ ...identity, deviceId: getLocalAiInstallationId() })
  )
}

/** Looks at the phone's model at once, and every second while somebody sees the chat. */
function useModelNews(isWanted: boolean, visible: boolean) {
  useEffect(() => {
    if (!isWanted) return
    // A look may still be waiting when the effect is cleaned up. clearTimeout can't reach it, and
    // without this flag it would start a new timer.
    let isCurrent = true
    let timer: ReturnType<typeof setTimeout> | undefined
    async function look() {
      const { initialized, initialize, refreshLoaded } = useLocalModelStore.getState()
      await (initialized ? refreshLoaded() : initialize())
      // Set only after the look has ended, so looks of one effect never overlap. A hidden chat
      // gets a single look.
      if (isCurrent && visible) timer = setTimeout(look, POLL_MS)
    }
    void look()
    return () => {
      isCurrent = false
      clearTimeout(timer)
    }
  }, [isWanted, visible])
}
