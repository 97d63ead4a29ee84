/*
 * Draws one model with its sizes, its fit for the phone, its progress and the actions open to it.
 * Two states steer it: uiState is the overall verdict and picks the badge, errors and most
 * buttons, while view.state tells how the download itself stands. The card holds no state and
 * starts nothing itself; clicks go to the callbacks of the list.
 */
import { CircleCheck, Download, Play, RotateCw, Trash2, TriangleAlert } from "lucide-react"
import type { ModelCatalogEntry } from "@/assistant/onDevice/models"
import {
  type Compatibility,
  LOCAL_MODEL_VARIANTS,
  type LocalModelVariantId,
  minAvailMemBytesFor,
  type RequirementFailure,
} from "@/assistant/onDevice/variants"
import { Badge, Button, Card, formatFileSize, Spinner } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { ModelDownloadProgress } from "./ModelDownloadProgress"
import type { ModelDownloadView, VariantUiState } from "./model/modelView"

interface LocalModelVariantCardProps {
  variant: LocalModelVariantId
  view: ModelDownloadView
  uiState: VariantUiState
  /** Null until the phone has been looked at. */
  compatibility: Compatibility | null
  /**
   * Absent when the catalog has no entry for this model. The sizes then come from the built-in
   * table, and a retry button takes the place of the download button.
   */
  catalogEntry?: ModelCatalogEntry
  /**
   * Read only while uiState is "error", as the ending of a translation key.
   */
  errorCode: string
  /**
   * Concerns this model only; the list compares the active transfer's variant with the card's.
   */
  isTransferring: boolean
  /** Another model lies on the phone, which has room for one. */
  replacesOther: boolean
  onDownload(): void
  onPause(): void
  onResume(): void
  onCancel(): void
  onRetry(): void
  onDelete(): void
  onLoad(): void
}

export function LocalModelVariantCard(props: LocalModelVariantCardProps) {
  const { variant, view, uiState, compatibility, catalogEntry, isTransferring } = props
  const { t } = useTranslation()
  // A paused download counts as running, because the progress block holds the buttons to resume or
  // cancel it. Verifying is left out: it has a spinner and no such buttons.
  const isRunning = view.state === "descargando" || view.state === "pausado"
  // Without a catalog entry this leads to retry instead of download, so the two buttons never show
  // together.
  const canDownload = uiState === "not_installed" && compatibility?.state !== "INCOMPATIBLE"
  // Loading and deleting need files on the phone that no transfer is working on. Delete stays
  // visible but disabled while the model is loading or busy; load shows for "installed" alone, so
  // not for a model that is already "ready".
  const isAtRest = view.hasArtifact && !isTransferring
  const text = "settings.local_ai"

  return (
    <Card
      data-testid={`local-ai-variant-${variant}`}
      data-state={uiState}
      className="flex flex-col gap-4 p-4"
    >
      <header className="flex items-start justify-between gap-3">
        <div>
          <h3 className="font-semibold">{t(`${text}.variants.${variant}.name`)}</h3>
          <p className="mt-1 text-sm text-muted-foreground">
            {t(`${text}.variants.${variant}.tradeoff`)}
          </p>
        </div>
        {compatibility && (
          <Badge variant={uiState === "ready" ? "default" : "secondary"}>
            {t(`${text}.states.${uiState}`)}
          </Badge>
        )}
      </header>
      <Sizes variant={variant} catalogEntry={catalogEntry} />
      <CompatibilityNote compatibility={compatibility} />
      {isRunning && (
        <ModelDownloadProgress
          view={view}
          onPause={props.onPause}
          onResume={props.onResume}
          onCancel={props.onCancel}
        />
      )}
      {view.state === "verificando" && (
        <p role="status" className="flex items-center gap-3 text-sm">
          <Spinner />
          {t(`${text}.verifying_description`)}
        </p>
      )}
      {uiState === "error" && (
        <p role="alert" className="text-sm text-danger">
          {t(tKey(`${text}.errors.${props.errorCode}`))}
        </p>
      )}
      <div className="flex flex-wrap gap-2 empty:hidden">
        {(uiState === "error" || (canDownload && !catalogEntry)) && (
          <Button variant="outline" onClick={props.onRetry}>
            <RotateCw aria-hidden />
            {t(`${text}.actions.retry`)}
          </Button>
        )}
        {uiState === "error" && isTransferring && (
          <Button variant="ghost" onClick={props.onCancel}>
            {t(`${text}.actions.cancel`)}
          </Button>
        )}
        {canDownload && catalogEntry && (
          <Button onClick={props.onDownload}>
            <Download aria-hidden />
            {t(`${text}.actions.${props.replacesOther ? "change" : "download"}`)}
          </Button>
        )}
        {isAtRest && uiState === "installed" && (
          <Button onClick={props.onLoad}>
            <Play aria-hidden />
            {t(`${text}.actions.load`)}
          </Button>
        )}
        {isAtRest && (
          <Button
            variant="outline"
            disabled={uiState === "loading" || uiState === "busy"}
            onClick={props.onDelete}
          >
            <Trash2 aria-hidden />
            {t(`${text}.actions.delete`)}
          </Button>
        )}
      </div>
    </Card>
  )
}

/**
 * Prefers what the catalog says over the built-in numbers, field by field: an entry without
 * minAvailMemBytes still supplies the download size. The installed size has only the built-in
 * source.
 */
function Sizes(props: { variant: LocalModelVariantId; catalogEntry?: ModelCatalogEntry }) {
  const { variant, catalogEntry } = props
  const { t, i18n } = useTranslation()
  const { downloadBytes, installedBytes } = LOCAL_MODEL_VARIANTS[variant]
  // The property names double as translation keys and their order is the order on screen, so
  // renaming one changes which text is looked up. Catalog sizes may be strings such as
  // "1282439424", hence the Number call before formatting.
  const sizes = {
    download_size: catalogEntry?.sizeBytes ?? downloadBytes,
    installed_size: installedBytes,
    required_ram: catalogEntry?.minAvailMemBytes ?? minAvailMemBytesFor(variant),
  }
  return (
    <dl className="grid grid-cols-3 gap-3 text-sm">
      {(Object.keys(sizes) as (keyof typeof sizes)[]).map((name) => (
        <div key={name} className="flex flex-col justify-between gap-1">
          <dt className="text-xs text-muted-foreground">
            {t(`settings.local_ai.catalog.${name}`)}
          </dt>
          <dd className="tabular font-medium">
            {formatFileSize(Number(sizes[name]), i18n.language)}
          </dd>
        </div>
      ))}
    </dl>
  )
}

/**
 * Has three outcomes: a spinner until the phone is known, the list of reasons when it is unfit,
 * and otherwise one line with an icon.
 */
function CompatibilityNote({ compatibility }: { compatibility: Compatibility | null }) {
  const { t } = useTranslation()
  if (!compatibility) return <Spinner label={t("common.loading")} />
  if (compatibility.state === "INCOMPATIBLE") {
    return <VariantRequirementsList failures={compatibility.failures} />
  }
  // Only "COMPATIBLE" earns the check mark. A state such as "NO_VERIFICADO" gets the warning icon
  // and the unverified text, though it doesn't block the download.
  const isMeasured = compatibility.state === "COMPATIBLE"
  const Icon = isMeasured ? CircleCheck : TriangleAlert
  return (
    <p className="flex gap-2 text-sm">
      <Icon
        aria-hidden
        className={`mt-0.5 size-4 shrink-0 ${isMeasured ? "text-leaf" : "text-warn"}`}
      />
      {t(`settings.local_ai.compatibility.${isMeasured ? "compatible" : "unverified"}`)}
    </p>
  )
}

/**
 * Lists why a model can't run, with the required and the actual value put into each sentence. The
 * requirement serves as React key, so it should occur once per list.
 */
function VariantRequirementsList({ failures }: { failures: readonly RequirementFailure[] }) {
  const { t, i18n } = useTranslation()
  // Requirements mix byte counts with other values, all as strings. Five or more digits and
  // nothing else are taken for bytes: "1282439424" becomes a file size, while "34" or a name with
  // letters is shown as it is. A new requirement with a large plain number would be formatted as a
  // size too.
  const readable = (value: string) =>
    /^\d{5,}$/.test(value) ? formatFileSize(Number(value), i18n.language) : value
  // Our own measurements say little to a grower who is told another reason.
  const others = failures.filter(({ requirement }) => requirement !== "measured_incompatible")
  // If the measurement is the only reason it is shown after all, since the list would otherwise be
  // empty and the user left without an explanation.
  const shown = others.length > 0 ? others : failures
  return (
    <ul data-testid="local-ai-requirements" className="space-y-1 text-sm text-muted-foreground">
      {shown.map(({ requirement, required, actual }) => (
        <li key={requirement}>
          {t(tKey(`settings.local_ai.requirements.${requirement}`), {
            required: readable(required),
            actual: readable(actual),
          })}
        </li>
      ))}
    </ul>
  )
}
