/*
 * Puts a checked front on the native model runtime. Loading first compares the requested context
 * size with the limit for the variant, while generating, cancelling and unloading pass straight
 * through. The status is evened out for callers, and the loaded variant is read from it.
 */
import { LOCAL_MODEL_VARIANT_IDS, type LocalModelVariantId } from "@/assistant/onDevice/variants"
import { type GenerateRequest, Llama, type LlamaStatus, type LoadedModel } from "./llamaPlugin"
import { checkContextTokens, maxSafeContextTokensFor } from "./model/contextTokens"

class LlamaLoadError extends Error {
  override readonly name = "LlamaLoadError"
  readonly code: string

  constructor(code: string, message = code) {
    super(message)
    this.code = code
  }
}

/** The runtime, guarded against contexts that would exhaust the phone. */
export const localLlamaEngine = {
  async load(options: {
    variant: LocalModelVariantId
    contextTokens?: number
  }): Promise<LoadedModel> {
    const { variant } = options
    const check = checkContextTokens(options.contextTokens, maxSafeContextTokensFor(variant))
    if (!check.ok) {
      throw new LlamaLoadError(check.code, `contextTokens rechazado (${check.reason})`)
    }
    // Loads the size that came out of the check, since the caller may have given none.
    return Llama.load({ variant, contextTokens: check.contextTokens })
  },
  generate: (request: GenerateRequest) => Llama.generate(request),
  cancel: (options: { requestId: string }) => Llama.cancel(options),
  unload: () => Llama.unload(),
  async status(): Promise<LlamaStatus> {
    const status = await Llama.status()
    return { ...status, maxSafeContextTokens: status.maxSafeContextTokens ?? null }
  },
}

/** The model in the phone's memory; none when the runtime can't say. */
export async function readLoadedVariant(): Promise<LocalModelVariantId | null> {
  try {
    const { loaded, variant } = await localLlamaEngine.status()
    // Looking the variant up among the known ids turns one that this app doesn't know into null,
    // just like an unloaded model.
    return (loaded && LOCAL_MODEL_VARIANT_IDS.find((known) => known === variant)) || null
  } catch {
    return null
  }
}
