export type ServicePresetState = "matched" | "modified" | "unconfirmed" | "none"
export type PresetState = ServicePresetState | "pending" | "failed"

export interface PresetApplication {
  presetId: string
  presetName: string
  commandIds: string[]
}

const FAILED_STATUSES = ["failed", "timeout", "superseded"]

export const isRefusedStatus = (status: string) => FAILED_STATUSES.includes(status)

export const isFinalStatus = (status: string) => status === "success" || isRefusedStatus(status)

export interface DeliveryInputs {
  activePresetId: string | null | undefined
  activeState: ServicePresetState
  application: PresetApplication | undefined
  /** Absent until they were read. */
  statuses: readonly string[] | undefined
  statusesFailed: boolean
}

/** The service's word on the active preset, with what is known of our own request on top. */
export function deliveryState(inputs: DeliveryInputs): PresetState {
  const { activePresetId, activeState, application, statuses, statusesFailed } = inputs
  if (!application || application.presetId !== activePresetId || activeState === "matched") {
    return activeState
  }
  if (statuses?.some(isRefusedStatus)) return "failed"
  if (statusesFailed) return "unconfirmed"
  if (application.commandIds.length === 0) return activeState
  return statuses?.every((status) => status === "success") ? activeState : "pending"
}
