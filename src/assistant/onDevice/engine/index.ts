export { localLlamaEngine, readLoadedVariant } from "./engine"
export { LlamaGenerationError, streamLocalGeneration } from "./generation"
export type { GenerateRequest, GenerationMetrics, LoadedModel } from "./llamaPlugin"
export { maxSafeContextTokensFor } from "./model/contextTokens"
