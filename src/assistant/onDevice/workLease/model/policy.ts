import type { FeatureRegistry } from "@/core/operatorConfig"

const LOCAL_AI_FEATURE_KEY = "local_ai"

/** Whether a model variant can run on this device; "NO_VERIFICADO" means nobody has measured it. */
export type CompatibilityState = "COMPATIBLE" | "INCOMPATIBLE" | "NO_VERIFICADO"

export type LocalAiPolicyDecision =
  | { allowed: true }
  | { allowed: false; reason: "TENANT_DENIED" | "USER_DISABLED" | "DEVICE_INCOMPATIBLE" }

interface PolicyInput {
  tenantFeatures: Pick<FeatureRegistry, "registry">
  userEnabled: boolean
  deviceCompatibility: CompatibilityState | null
}

export function evaluateLocalAiPolicy(input: PolicyInput): LocalAiPolicyDecision {
  const feature = input.tenantFeatures.registry[LOCAL_AI_FEATURE_KEY]
  if (!feature?.providerEnabled || !feature.tenantEnabled) {
    return { allowed: false, reason: "TENANT_DENIED" }
  }
  if (!input.userEnabled) return { allowed: false, reason: "USER_DISABLED" }
  if (input.deviceCompatibility === "INCOMPATIBLE" || input.deviceCompatibility === null) {
    return { allowed: false, reason: "DEVICE_INCOMPATIBLE" }
  }
  return { allowed: true }
}
