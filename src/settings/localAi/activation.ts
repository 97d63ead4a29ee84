import { isLocalAiAuthorizationCurrent } from "@/assistant/onDevice/consent"
import { useLocalModelStore } from "@/assistant/onDevice/models"
import type { CompatibilityMap } from "@/assistant/onDevice/variants"
import { evaluateLocalAiPolicy } from "@/assistant/onDevice/workLease"
import { type FeatureRegistry, useOperatorConfigStore } from "@/core/operatorConfig"
import { usePreferencesStore } from "@/core/preferences"

const isTenantAllowed = (tenantFeatures: FeatureRegistry) =>
  evaluateLocalAiPolicy({
    tenantFeatures,
    userEnabled: true,
    deviceCompatibility: "COMPATIBLE",
  }).allowed

const isAnyVariantUsable = (compatibility: CompatibilityMap | null) =>
  [...(compatibility?.values() ?? [])].some((one) => one.compatibility.state !== "INCOMPATIBLE")

/** Whether the organization and the phone let local AI be switched on at all. */
export function useActivation() {
  const tenantAllowed = useOperatorConfigStore(({ features }) => isTenantAllowed(features))
  const isUsable = useLocalModelStore(({ compatibility }) => isAnyVariantUsable(compatibility))
  return { tenantAllowed, activationAvailable: tenantAllowed && isUsable }
}

/** Asked at the moment of an action: since the button was drawn, another user may have signed in. */
export const mayChangeModels = (identityKey: string | null): boolean =>
  isTenantAllowed(useOperatorConfigStore.getState().features) &&
  isAnyVariantUsable(useLocalModelStore.getState().compatibility) &&
  usePreferencesStore.getState().localAiEnabled &&
  isLocalAiAuthorizationCurrent(identityKey)
