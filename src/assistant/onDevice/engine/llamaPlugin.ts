/*
 * Describes the native runtime's interface and registers it with Capacitor, together with a
 * fallback for the web. `generate` resolves with just a request id; the text and the end of the
 * answer arrive as events that carry the same id, so listeners belong in place before it is
 * called. In the fallback, loading, generating and cancelling reject with a code, while the other
 * calls resolve.
 */
import { registerPlugin } from "@capacitor/core"
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"
import { logger } from "@/core/log"

export interface LlamaStatus {
  loaded: boolean
  variant: LocalModelVariantId | null
  modelBytes: number
  generating: boolean
  configuredContextTokens: number
  maxSafeContextTokens: number | null
}

export interface GenerateRequest {
  prompt: string
  maxTokens: number
  /** A JSON schema that the answer must follow. */
  jsonSchema?: string
}

export interface GenerationMetrics {
  requestId: string
  ttftMs: number
  tokens: number
  tokensPerSecond: number
  /**
   * The metrics of a "done" event can belong to a cancelled generation, so "done" alone doesn't
   * mean that the answer is complete.
   */
  cancelled: boolean
}

/** Each event names the generation it belongs to; "done" or "error" comes once, at the end. */
export interface LlamaEvents {
  token: { requestId: string; text: string }
  done: GenerationMetrics
  error: { requestId: string; code: string; message?: string }
}

export interface LlamaListener {
  remove(): Promise<void>
}

export interface LoadedModel {
  variant: LocalModelVariantId
  configuredContextTokens?: number
  maxSafeContextTokens?: number | null
}

/** The phone's own runtime for language models. */
interface LlamaPlugin {
  load(options: { variant: LocalModelVariantId; contextTokens: number }): Promise<LoadedModel>
  generate(request: GenerateRequest): Promise<{ requestId: string }>
  cancel(options: { requestId: string }): Promise<void>
  unload(): Promise<void>
  status(): Promise<LlamaStatus>
  addListener<Name extends keyof LlamaEvents>(
    event: Name,
    handler: (event: LlamaEvents[Name]) => void,
  ): Promise<LlamaListener>
  removeAllListeners(): Promise<void>
}

/**
 * The fallback hands out this same object on each status call, so callers must copy it before
 * changing anything, as the engine's `status` does.
 */
const IDLE: LlamaStatus = {
  loaded: false,
  variant: null,
  modelBytes: 0,
  generating: false,
  configuredContextTokens: 0,
  maxSafeContextTokens: null,
}

const warn = (what: string) => logger.warn(`[Llama] Web fallback: ${what}`)

/**
 * Called within async methods, so the throw reaches callers as a rejected promise. The code is
 * both the message and a property, which lets callers branch on `code`.
 */
function refuse(what: string, code: string): never {
  warn(what)
  throw Object.assign(new Error(code), { code })
}

/** Browsers and the desktop have no such runtime. */
const WITHOUT_RUNTIME: LlamaPlugin = {
  load: async () => refuse("no hay motor local fuera de Android", "NO_MODEL"),
  generate: async () => refuse("generate no disponible en web", "NO_MODEL"),
  cancel: async () => refuse("cancel no disponible en web", "UNKNOWN_REQUEST"),
  unload: async () => warn("unload no disponible en web"),
  status: async () => IDLE,
  // The handler is never called, but the handle that comes back lets callers subscribe and clean
  // up as they would on the phone.
  async addListener(event) {
    warn(`addListener('${event}') no disponible en web`)
    return { remove: async () => undefined }
  },
  removeAllListeners: async () => undefined,
}

export const Llama = registerPlugin<LlamaPlugin>("Llama", { web: WITHOUT_RUNTIME })
