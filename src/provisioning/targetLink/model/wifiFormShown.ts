/*
 * Decides when the Wi-Fi form shows: its stage is on, its channel nearly full, and the channels of
 * later steps nearly empty.
 */
import type { ProgressChannels } from "./motor"
import type { SceneView } from "./view"

export function isWifiStage({ stage, interruption }: SceneView): boolean {
  return stage === "FORM_ALLOWED" || interruption?.phase === "form"
}

export function isWifiFormShown(view: SceneView, progress: ProgressChannels): boolean {
  const { form, postLayout, postRetire } = progress
  return isWifiStage(view) && form > 0.98 && postLayout < 0.05 && postRetire < 0.05
}
