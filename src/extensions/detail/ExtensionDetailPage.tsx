import { ArrowLeft, Puzzle } from "lucide-react"
import { type ReactNode, useState } from "react"
import { useNavigate, useParams } from "react-router"
import { toast } from "sonner"
import { isHttpError, useFailureText } from "@/core/http"
import { Button, ConfirmDialog, ErrorState, Spinner, useHeadingFocus } from "@/core/ui"
import {
  type ExtensionRecord,
  extensionAction,
  useExtensionDetail,
  useExtensions,
} from "@/extensions/catalogue"
import { useTranslation } from "@/i18n"
import { ExtensionDetailSidebar } from "./ExtensionDetailSidebar"
import { Readme } from "./Readme"
import { RelatedExtensions } from "./RelatedExtensions"
import { ScreenshotGallery } from "./ScreenshotGallery"
import { SimulatorOverlay } from "./SimulatorOverlay"

export function ExtensionDetailPage() {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const { slug = "" } = useParams()
  return (
    <div className="mx-auto w-full max-w-7xl space-y-4 p-4 sm:p-6">
      <Button
        variant="ghost"
        data-testid="back-to-store-btn"
        onClick={() => navigate("/extensions")}
        className="-ml-3"
      >
        <ArrowLeft aria-hidden="true" />
        {t("extensions.back_to_store")}
      </Button>
      <DetailOrState key={slug} slug={slug} />
    </div>
  )
}

function DetailOrState({ slug }: { slug: string }): ReactNode {
  const { t } = useTranslation()
  const { detail, isLoading, isMissing, error, retry } = useExtensionDetail(slug)
  if (detail) return <ExtensionDetail slug={slug} detail={detail} />
  if (isLoading) {
    return (
      <p aria-busy="true" className="flex items-center justify-center gap-3 py-16">
        <Spinner />
        {t("extensions.loading_detail")}
      </p>
    )
  }
  const isUnknown = isMissing || (isHttpError(error) && error.response?.status === 404)
  if (!isUnknown) return <ErrorState onRetry={retry} />
  return <p className="py-16 text-center text-muted-foreground">{t("extensions.not_found")}</p>
}

function ExtensionDetail({ slug, detail }: { slug: string; detail: ExtensionRecord }) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const failureText = useFailureText()
  const { extensions, activate, deactivate } = useExtensions()
  const heading = useHeadingFocus()
  const [isChanging, setChanging] = useState(false)
  const [confirming, setConfirming] = useState(false)
  const [overlay, setOverlay] = useState(false)

  async function change(run: (slug: string) => Promise<unknown>) {
    setChanging(true)
    try {
      await run(detail.slug)
    } catch (error) {
      toast.error(failureText(error, t("common.something_went_wrong")))
    } finally {
      setChanging(false)
    }
  }

  function open() {
    const action = extensionAction(detail.slug)
    if (action?.type === "overlay") setOverlay(true)
    if (action?.type === "navigate") void navigate(action.path)
  }

  return (
    <article data-testid="extension-detail" className="space-y-6">
      <header className="flex items-center gap-4">
        {detail.icon_url ? (
          <img src={detail.icon_url} alt="" className="size-20 shrink-0 rounded-2xl object-cover" />
        ) : (
          <span className="flex size-20 shrink-0 items-center justify-center rounded-2xl bg-accent text-accent-foreground">
            <Puzzle aria-hidden="true" className="size-9" />
          </span>
        )}
        <div className="min-w-0">
          <h1 {...heading} className="outline-none text-title font-semibold">
            {detail.name}
          </h1>
          <p className="text-sm text-muted-foreground">
            {detail.author} · v{detail.version} · {detail.category}
          </p>
        </div>
      </header>
      <div className="flex flex-col gap-6 lg:flex-row lg:items-start">
        {/* Above the description on a phone: activating must not be at the end of a long text. */}
        <ExtensionDetailSidebar
          detail={detail}
          isChanging={isChanging}
          onActivate={() => change(activate)}
          onDeactivate={() => setConfirming(true)}
          onOpen={open}
        />
        <div className="min-w-0 flex-1 space-y-6 lg:order-first">
          <ScreenshotGallery screenshots={detail.screenshots_json ?? []} />
          {detail.readme_md && <Readme markdown={detail.readme_md} />}
          <RelatedExtensions
            currentSlug={slug}
            category={detail.category}
            extensions={extensions}
            onCardClick={(other) => void navigate(`/extensions/${encodeURIComponent(other)}`)}
          />
        </div>
      </div>
      <ConfirmDialog
        data-testid="deactivate-confirm-modal"
        open={confirming}
        onOpenChange={setConfirming}
        title={t("extensions.deactivate_confirm", { name: detail.name })}
        description={t("extensions.deactivate_warning")}
        cancelLabel={t("settings.cancel")}
        confirmLabel={
          <span data-testid="deactivate-confirm-btn">{t("extensions.deactivate_permanently")}</span>
        }
        destructive
        // The dialog closes at once; the button in the panel shows that the change is on its way.
        onConfirm={() => void change(deactivate)}
      />
      {overlay && <SimulatorOverlay onClose={() => setOverlay(false)} />}
    </article>
  )
}
