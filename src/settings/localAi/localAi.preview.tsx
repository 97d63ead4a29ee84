/*
 * Sample model cards in various states, for looking at them without a phone or a running download.
 * A helper fills in a complete set of props, and each preview changes only what its state needs.
 */
import type { ReactNode } from "react"
import { preflightUnavailableCompatibility } from "@/assistant/onDevice/variants"
import { LocalModelVariantCard } from "./LocalModelVariantCard"
import type { ModelDownloadView } from "./model/modelView"

const nothing = () => undefined
const handlers = {
  onDownload: nothing,
  onPause: nothing,
  onResume: nothing,
  onCancel: nothing,
  onRetry: nothing,
  onDelete: nothing,
  onLoad: nothing,
}

/**
 * Taken from the component itself, so a changed prop shows up here as a type error.
 */
type CardProps = Parameters<typeof LocalModelVariantCard>[0]

/**
 * The card doesn't derive uiState from the view, so a preview has to pass two that belong
 * together, such as "paused" with "pausado".
 */
function card(
  uiState: CardProps["uiState"],
  view: Partial<ModelDownloadView>,
  change: Partial<CardProps> = {},
): ReactNode {
  // Later spreads win: view replaces single fields of the sample view, and change comes last so
  // that it can replace whole props, compatibility included. The sample bytes put a download at
  // about 63 percent.
  return (
    <LocalModelVariantCard
      variant="equilibrada"
      uiState={uiState}
      view={{
        state: "no_descargado",
        hasArtifact: false,
        downloadedBytes: 812_000_000,
        totalBytes: 1_282_439_424,
        ...view,
      }}
      compatibility={{ state: "NO_VERIFICADO", deviceModel: "Phone 5" }}
      catalogEntry={{ variant: "equilibrada", sizeBytes: "1282439424" }}
      errorCode="VERIFY_FAILED"
      isTransferring={false}
      replacesOther={false}
      {...handlers}
      {...change}
    />
  )
}

export const previews = {
  "Not looked at yet": card("incompatible", {}, { compatibility: null }),
  "Can be downloaded": card("not_installed", {}),
  Paused: card("paused", { state: "pausado" }, { isTransferring: true }),
  Verifying: card("verifying", { state: "verificando" }, { isTransferring: true }),
  Failed: card("error", { state: "error" }),
  Installed: card("installed", { state: "instalado", hasArtifact: true }),
  "Phone can't be checked": card(
    "incompatible",
    {},
    { compatibility: preflightUnavailableCompatibility("PREFLIGHT_UNAVAILABLE") },
  ),
}
