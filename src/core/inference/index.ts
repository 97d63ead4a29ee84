export type {
  InferenceContext,
  InferenceEvent,
  InferenceFailure,
  InferenceMetrics,
  InferenceState,
} from "./model/inference"
export { useInferenceStore, useIsInferenceGenerating } from "./store"
