import { registerPlugin } from "@capacitor/core"
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"
import { type LocalModelStatus, type TransferState, UNAVAILABLE_MODEL_STATUS } from "./model/status"

export interface ModelCatalogEntry {
  variant: LocalModelVariantId
  sizeBytes: string | number
  minAvailMemBytes?: string | number
}

/** The signed list of models that can be downloaded. */
export interface ModelCatalog {
  variants: ModelCatalogEntry[]
}

export interface ModelStateEvent {
  state: LocalModelStatus["state"]
  requestId?: string
  variant?: LocalModelVariantId
  errorCode?: string | null
}

export interface ModelProgressEvent {
  requestId: string
  variant: LocalModelVariantId
  downloadedBytes?: string
  totalBytes?: string
  state?: TransferState
}

export interface ModelDeletionResult {
  absent: boolean
  withinTolerance: boolean
  leftovers: string[]
  freedBytes: string
}

interface ModelEvents {
  modelState: ModelStateEvent
  modelProgress: ModelProgressEvent
}

export interface ModelListener {
  remove(): Promise<void>
}

interface TransferOptions {
  variant: LocalModelVariantId
  allowMobileData: boolean
}

/** The phone's own download manager: it transfers, verifies and installs. */
interface LocalAiModelsPlugin {
  status(): Promise<LocalModelStatus>
  catalog(): Promise<ModelCatalog>
  refreshManifest(): Promise<ModelCatalog>
  startDownload(options: TransferOptions): Promise<{ requestId: string }>
  pause(options: { requestId: string }): Promise<void>
  resume(options: TransferOptions): Promise<{ requestId: string }>
  cancel(options: { requestId: string }): Promise<void>
  delete(options: { variant: LocalModelVariantId }): Promise<ModelDeletionResult>
  addListener<Name extends keyof ModelEvents>(
    event: Name,
    handler: (event: ModelEvents[Name]) => void,
  ): Promise<ModelListener>
}

const unavailable = async (): Promise<never> => {
  throw Object.assign(new Error("CONFIG_UNAVAILABLE"), { code: "CONFIG_UNAVAILABLE" })
}

/** Browsers and the desktop keep no models. */
const WITHOUT_MODELS: LocalAiModelsPlugin = {
  status: async () => UNAVAILABLE_MODEL_STATUS,
  catalog: unavailable,
  refreshManifest: unavailable,
  startDownload: unavailable,
  pause: unavailable,
  resume: unavailable,
  cancel: unavailable,
  delete: unavailable,
  addListener: async () => ({ remove: async () => undefined }),
}

export const LocalAiModels = registerPlugin<LocalAiModelsPlugin>("LocalAiModels", {
  web: WITHOUT_MODELS,
})
