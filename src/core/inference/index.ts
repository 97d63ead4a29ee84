export {
  applyInferenceEvent,
  IllegalInferenceTransitionError,
  INFERENCE_TRANSITIONS,
  INITIAL_INFERENCE_CONTEXT,
  type InferenceContext,
  type InferenceEvent,
  type InferenceFailure,
  type InferenceMetrics,
  type InferenceState,
  isInferenceFailure,
  isInferenceMetrics,
  isInferenceStartPayload,
  lookupInferenceTransition,
  requireInferencePayload,
} from "./model/inference"
export { useInferenceStore, useIsInferenceGenerating } from "./store"
