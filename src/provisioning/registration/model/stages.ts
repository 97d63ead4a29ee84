export const STAGES = ["waitReboot", "waitProvision", "claim", "verify"] as const

export type StageId = (typeof STAGES)[number]

export interface MicroStage {
  status: "pending" | "running" | "success" | "error"
  message?: string
}

export type MicroStages = Record<StageId, MicroStage>

/** After an error the run can be repeated; after "lost" the controller must be set up once more. */
export type FlowStatus = "running" | "success" | "error" | "lost"

export const PENDING_STAGES: MicroStages = {
  waitReboot: { status: "pending" },
  waitProvision: { status: "pending" },
  claim: { status: "pending" },
  verify: { status: "pending" },
}
