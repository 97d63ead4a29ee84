import {
  evaluateLocalAiPolicy,
  makeAiRequestId,
  withAiWorkLease,
} from "@/assistant/onDevice/workLease"
import { useOperatorConfigStore } from "@/core/operatorConfig"
import { usePreferencesStore } from "@/core/preferences"

const OWNER = "local-ai-generation-harness"

/** Runs while nothing else occupies the model; otherwise gives the reason why not. */
export async function runHarnessUnderLease(
  isModelLoaded: boolean,
  task: () => Promise<void>,
  cancel?: () => Promise<void>,
): Promise<string | null> {
  const policy = evaluateLocalAiPolicy({
    tenantFeatures: useOperatorConfigStore.getState().features,
    userEnabled: usePreferencesStore.getState().localAiEnabled,
    deviceCompatibility: isModelLoaded ? "COMPATIBLE" : "INCOMPATIBLE",
  })
  const lease = { type: "chat", owner: OWNER, requestId: makeAiRequestId(OWNER), cancel }
  const result = await withAiWorkLease(lease, policy, task)
  if (result.ok) return null
  return result.code === "BUSY" ? `BUSY:${result.activeType}` : `POLICY_DENIED:${result.reason}`
}
