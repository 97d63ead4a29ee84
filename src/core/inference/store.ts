import { create } from "zustand"
import {
  applyInferenceEvent,
  INITIAL_INFERENCE_CONTEXT,
  type InferenceContext,
  type InferenceEvent,
} from "./model/inference"

interface InferenceStore {
  context: InferenceContext
  dispatch(event: InferenceEvent, payload?: unknown): void
  /** Counts a token in any state, also while a run is being cancelled. */
  bumpTokenCount(): void
}

export const useInferenceStore = create<InferenceStore>((set, get) => ({
  context: INITIAL_INFERENCE_CONTEXT,
  dispatch: (event, payload) =>
    set({ context: applyInferenceEvent(get().context, event, payload) }),
  bumpTokenCount: () =>
    set(({ context }) => ({ context: { ...context, tokenCount: context.tokenCount + 1 } })),
}))

export function useIsInferenceGenerating(): boolean {
  return useInferenceStore(
    ({ context }) => context.state === "generando" || context.state === "cancelando",
  )
}
