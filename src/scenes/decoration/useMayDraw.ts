import { useIsInferenceGenerating } from "@/core/inference"
import { useAppForeground } from "@/core/platform"

/** Nothing is drawn for an app that nobody sees, or while the phone needs all its strength to think. */
export function useMayDraw(): boolean {
  const isGenerating = useIsInferenceGenerating()
  return useAppForeground() && !isGenerating
}
