import { useIsInferenceGenerating } from "@/core/inference"
import { useAppForeground, useIsAppCovered } from "@/core/platform"

/** Nothing is drawn where nobody sees it, or while the phone needs all its strength to think. */
export function useMayDraw(): boolean {
  const isGenerating = useIsInferenceGenerating()
  const isCovered = useIsAppCovered()
  return useAppForeground() && !isGenerating && !isCovered
}
