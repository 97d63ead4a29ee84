import type { LocalModelStatus, ModelErrorCode } from "@/assistant/onDevice/models"
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"
import type { CompatibilityState } from "@/assistant/onDevice/workLease"

const DELIVERY_TO_DOWNLOAD_STATE = {
  unavailable: "error",
  not_installed: "no_descargado",
  downloading: "descargando",
  paused: "pausado",
  verifying: "verificando",
  installed: "instalado",
  error: "error",
} as const

type DownloadState = (typeof DELIVERY_TO_DOWNLOAD_STATE)[LocalModelStatus["state"]]

/** How far one model has come on its way to this phone. */
export interface ModelDownloadView {
  readonly state: DownloadState
  readonly hasArtifact: boolean
  readonly downloadedBytes: number
  readonly totalBytes: number
}

export const toModelDownloadView = ({
  state,
  installed,
  active,
}: LocalModelStatus): ModelDownloadView => ({
  state: DELIVERY_TO_DOWNLOAD_STATE[state],
  hasArtifact: installed !== null,
  downloadedBytes: Number(active?.downloadedBytes ?? 0),
  totalBytes: Number(active?.totalBytes ?? 0),
})

export function modelDownloadPercent({ downloadedBytes, totalBytes }: ModelDownloadView): number {
  if (totalBytes <= 0 || downloadedBytes <= 0) return 0
  return Math.min(100, Math.floor((downloadedBytes / totalBytes) * 100))
}

interface Models {
  status: LocalModelStatus
  failure: { variant: LocalModelVariantId; code: ModelErrorCode } | null
  selected: LocalModelVariantId
}

/** The one status of the phone, as it concerns this variant alone. */
export function viewOfVariant(
  { status, failure, selected }: Models,
  variant: LocalModelVariantId,
): ModelDownloadView {
  const active = status.active?.variant === variant ? status.active : null
  const installed = status.installed?.variant === variant ? status.installed : null
  const own = { ...status, active, installed }
  const hasFailed = failure
    ? failure.variant === variant
    : status.state === "error" && selected === variant && !installed
  if (hasFailed) return toModelDownloadView({ ...own, state: "error" })
  const settled = installed ? "installed" : "not_installed"
  return toModelDownloadView({ ...own, state: active?.state ?? settled })
}

export type VariantUiState =
  | "unavailable_by_tenant"
  | "disabled"
  | "incompatible"
  | "error"
  | "busy"
  | "downloading"
  | "paused"
  | "verifying"
  | "not_installed"
  | "loading"
  | "ready"
  | "installed"

interface VariantSituation {
  tenantAllowed: boolean
  userEnabled: boolean
  compatibility: CompatibilityState
  downloadState: DownloadState
  engineState: "loading" | "error" | "ready" | "unloaded"
  /** What else keeps the assistant busy. */
  activeWorkType: string | null
}

export function variantUiState(situation: VariantSituation): VariantUiState {
  const { downloadState, engineState } = situation
  if (!situation.tenantAllowed) return "unavailable_by_tenant"
  if (!situation.userEnabled) return "disabled"
  if (situation.compatibility === "INCOMPATIBLE") return "incompatible"
  if (downloadState === "error" || engineState === "error") return "error"
  if (situation.activeWorkType) return "busy"
  if (downloadState === "descargando") return "downloading"
  if (downloadState === "pausado") return "paused"
  if (downloadState === "verificando") return "verifying"
  if (downloadState === "no_descargado") return "not_installed"
  return engineState === "unloaded" ? "installed" : engineState
}
