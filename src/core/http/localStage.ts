export const LOCAL_STAGE_ACTIVE = "V3_LOCAL_STAGE_ACTIVE"

let stages = 0

/** Blocks all service traffic while the phone is on a controller's own network. */
export function beginV3LocalStage(): () => void {
  let open = true
  stages += 1
  return () => {
    if (!open) return
    open = false
    stages -= 1
  }
}

export function isV3LocalStageActive(): boolean {
  return stages > 0
}

export function assertNoLocalStage(): void {
  if (isV3LocalStageActive()) throw new Error(LOCAL_STAGE_ACTIVE)
}
