import type { LocalModelVariantId } from "@/assistant/onDevice/variants"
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

/** Why a model can't be changed right now. */
export type MaintenanceBlock =
  | { code: "AI_BUSY"; activeType: string }
  | { code: "MAINTENANCE_BUSY"; operation: ModelMaintenanceLease["operation"] }
  | { code: "POLICY_DENIED" }

/** The download or deletion that keeps the assistant from answering meanwhile. */
export interface Maintenance {
  leaseId: string
  variant: LocalModelVariantId
  /** The download's id, as soon as it is known. */
  requestId: string | null
  /** The phone hasn't answered the call yet, though its events may come already. */
  isStarting: boolean
}

let held: Maintenance | null = null

export const currentMaintenance = () => held

export function beginMaintenance(
  operation: ModelMaintenanceLease["operation"],
  variant: LocalModelVariantId,
  deviceCompatibility: CompatibilityState | null,
): MaintenanceBlock | null {
  const leaseId = makeAiRequestId(OWNER)
  const policy = evaluateLocalAiPolicy({
    tenantFeatures: useOperatorConfigStore.getState().features,
    userEnabled: usePreferencesStore.getState().localAiEnabled,
    deviceCompatibility,
  })
  const answer = useAiWorkLeaseStore
    .getState()
    .acquireMaintenance({ operation, owner: OWNER, requestId: leaseId }, policy)
  if (answer.ok) {
    held = { leaseId, variant, requestId: null, isStarting: false }
    return null
  }
  switch (answer.code) {
    case "AI_BUSY":
      return { code: answer.code, activeType: answer.activeType }
    case "MAINTENANCE_BUSY":
      return { code: answer.code, operation: answer.activeOperation }
    case "POLICY_DENIED":
      return { code: answer.code }
  }
}

/** With a download's id, only if it is that download which holds the slot. */
export function endMaintenance(requestId?: string): void {
  if (!held || (requestId && held.requestId !== requestId)) return
  const { leaseId } = held
  held = null
  useAiWorkLeaseStore.getState().releaseMaintenance(OWNER, leaseId)
}
