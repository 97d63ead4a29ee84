/*
 * Takes and gives back the slot in the shared work lease store that model changes need.
 * `beginMaintenance` asks with a freshly evaluated policy and turns a refusal into a
 * `MaintenanceBlock`; null means that the slot is held. Whoever got null must call
 * `endMaintenance` with the matching kind later, also after a failure.
 */
import {
  type CompatibilityState,
  evaluateLocalAiPolicy,
  type ModelMaintenanceLease,
  makeAiRequestId,
  useAiWorkLeaseStore,
} from "@/assistant/onDevice/workLease"
import { useOperatorConfigStore } from "@/core/operatorConfig"
import { usePreferencesStore } from "@/core/preferences"

const OWNER = "local-ai-settings"

type Operation = ModelMaintenanceLease["operation"]

/** Why a model can't be changed right now. */
export type MaintenanceBlock =
  | { code: "AI_BUSY"; activeType: string }
  | { code: "MAINTENANCE_BUSY"; operation: Operation }
  | { code: "POLICY_DENIED" }

/** Keeps the assistant from answering while a model is downloaded or deleted. */
export function beginMaintenance(
  operation: Operation,
  deviceCompatibility: CompatibilityState,
): MaintenanceBlock | null {
  const policy = evaluateLocalAiPolicy({
    tenantFeatures: useOperatorConfigStore.getState().features,
    userEnabled: usePreferencesStore.getState().localAiEnabled,
    deviceCompatibility,
  })
  const answer = useAiWorkLeaseStore
    .getState()
    .acquireMaintenance({ operation, owner: OWNER, requestId: makeAiRequestId(OWNER) }, policy)
  if (answer.ok) return null
  switch (answer.code) {
    case "AI_BUSY":
      return { code: answer.code, activeType: answer.activeType }
    case "MAINTENANCE_BUSY":
      // `operation` is here the one that already holds the slot, not the one just asked for.
      return { code: answer.code, operation: answer.activeOperation }
    case "POLICY_DENIED":
      return { code: answer.code }
  }
}

export function isMaintaining(kind: "transfer" | "delete"): boolean {
  const { maintenance } = useAiWorkLeaseStore.getState()
  if (maintenance?.owner !== OWNER) return false
  // Whatever isn't "delete" counts as a transfer, so "install" and "change" both match "transfer".
  return (maintenance.operation === "delete") === (kind === "delete")
}

export function endMaintenance(kind: "transfer" | "delete"): void {
  const { maintenance, releaseMaintenance } = useAiWorkLeaseStore.getState()
  // The kind must match: the end of a transfer leaves a running deletion's slot alone.
  if (maintenance && isMaintaining(kind)) releaseMaintenance(OWNER, maintenance.requestId)
}
