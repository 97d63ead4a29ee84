export const STAGES = ["waitReboot", "waitProvision", "claim", "verify"] as const

export type StageId = (typeof STAGES)[number]

export interface MicroStage {
  status: "pending" | "running" | "success" | "error"
  message?: string
}

export type MicroStages = Record<StageId, MicroStage>

export type FlowStatus = "running" | "success" | "error"

export const PENDING_STAGES: MicroStages = {
  waitReboot: { status: "pending" },
  waitProvision: { status: "pending" },
  claim: { status: "pending" },
  verify: { status: "pending" },
}
