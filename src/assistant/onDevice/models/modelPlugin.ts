import { registerPlugin } from "@capacitor/core"
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"
import { UNAVAILABLE_MODEL_STATUS } from "./model/status"

export interface ModelDeletionResult {
  absent: boolean
  withinTolerance: boolean
  leftovers: string[]
  freedBytes: string
}

export interface ModelListener {
  remove(): Promise<void>
}

interface TransferOptions {
  variant: LocalModelVariantId
  allowMobileData: boolean
}

/**
 * The phone's own download manager: it transfers, verifies and installs. What it reports is checked in
 * `model/reports.ts`.
 */
interface LocalAiModelsPlugin {
  status(): Promise<unknown>
  catalog(): Promise<unknown>
  refreshManifest(): Promise<unknown>
  startDownload(options: TransferOptions): Promise<{ requestId: string }>
  pause(options: { requestId: string }): Promise<void>
  resume(options: TransferOptions): Promise<{ requestId: string }>
  cancel(options: { requestId: string }): Promise<void>
  delete(options: { variant: LocalModelVariantId }): Promise<ModelDeletionResult>
  addListener(
    event: "modelState" | "modelProgress",
    handler: (event: unknown) => void,
  ): Promise<ModelListener>
}

/**
 * The error carries `code` as a property because `normalizeModelErrorCode` reads that and not the
 * message.
 */
const unavailable = async (): Promise<never> => {
  throw Object.assign(new Error("CONFIG_UNAVAILABLE"), { code: "CONFIG_UNAVAILABLE" })
}

/** Browsers and the desktop keep no models. */
const WITHOUT_MODELS: LocalAiModelsPlugin = {
  // Resolves instead of failing, so the web gets a regular status with state "unavailable".
  status: async () => UNAVAILABLE_MODEL_STATUS,
  catalog: unavailable,
  refreshManifest: unavailable,
  startDownload: unavailable,
  pause: unavailable,
  resume: unavailable,
  cancel: unavailable,
  delete: unavailable,
  // Subscribing succeeds too, though no event will come; otherwise setting up the listeners would
  // fail there.
  addListener: async () => ({ remove: async () => undefined }),
}

export const LocalAiModels = registerPlugin<LocalAiModelsPlugin>("LocalAiModels", {
  web: WITHOUT_MODELS,
})
