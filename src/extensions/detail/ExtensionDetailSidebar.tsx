import { Button, Spinner } from "@/core/ui"
import { type ExtensionRecord, extensionAction } from "@/extensions/catalogue"
import { useTranslation } from "@/i18n"

type ExtensionDetailSidebarProps = {
  detail: ExtensionRecord
  isChanging: boolean
  onActivate: () => void
  onDeactivate: () => void
  onOpen: () => void
}

export function ExtensionDetailSidebar(props: ExtensionDetailSidebarProps) {
  const { detail, isChanging } = props
  const { t } = useTranslation()
  const facts = [
    [t("extensions.version_label"), `v${detail.version}`],
    [t("extensions.author_label"), detail.author],
    [t("extensions.category_label"), detail.category],
  ]
  return (
    <aside className="w-full shrink-0 space-y-4 rounded-2xl border bg-card p-4 lg:sticky lg:top-4 lg:w-72">
      {detail.tenant_status === "inactive" && (
        <Button
          data-testid="activate-btn"
          disabled={isChanging}
          onClick={props.onActivate}
          className="w-full"
        >
          {isChanging && <Spinner className="text-current" />}
          {t("extensions.activate")}
        </Button>
      )}
      {detail.tenant_status === "active" && (
        <div className="space-y-2">
          {extensionAction(detail.slug) && (
            <Button data-testid="open-btn" onClick={props.onOpen} className="w-full">
              {t("extensions.open")}
            </Button>
          )}
          <Button
            variant="outline"
            data-testid="deactivate-btn"
            disabled={isChanging}
            onClick={props.onDeactivate}
            className="w-full"
          >
            {isChanging && <Spinner className="text-current" />}
            {t("extensions.deactivate")}
          </Button>
        </div>
      )}
      <dl className="space-y-2 text-sm">
        {facts.map(([label, value]) => (
          <div key={label} className="flex justify-between gap-4">
            <dt className="text-muted-foreground">{label}</dt>
            <dd className="min-w-0 text-right break-words">{value}</dd>
          </div>
        ))}
      </dl>
    </aside>
  )
}
