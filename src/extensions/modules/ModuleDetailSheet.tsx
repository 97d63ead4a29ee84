/*
 * Shows one module's details in a side sheet, with buttons to install, open or remove it. The
 * sheet is open as long as the caller passes a module, so closing means that the caller sets it to
 * null. Facts and status are worked out from the entry and the prepared card state at each render.
 * The one thing kept here is whether the user is being asked to confirm a removal.
 */
import { useState } from "react"
import {
  Badge,
  Button,
  Dialog,
  DialogDescription,
  DialogTitle,
  formatFileSize,
  SheetContent,
} from "@/core/ui"
import { type ModuleCatalogEntry, preferredChannel } from "@/extensions/installer"
import { type Translate, useTranslation } from "@/i18n"
import type { ModuleCardView } from "./model/moduleCardView"

interface ShownModule {
  entry: ModuleCatalogEntry
  state: ModuleCardView
  /**
   * Kept apart from the `error` in `state`, so a failed removal gets its own alert in the sheet.
   */
  uninstallError: boolean
  onInstall: () => void
  onOpen: () => void
}

type ModuleDetailSheetProps = {
  /**
   * Null closes the sheet and takes its content away.
   */
  module: ShownModule | null
  onClose: () => void
  onUninstall: (slug: string) => void
}

export function ModuleDetailSheet({ module, onClose, onUninstall }: ModuleDetailSheetProps) {
  // The dialog is controlled, so a request to close it merely calls onClose. The slug as `key`
  // starts Details afresh for another module; without it, an open removal question could carry
  // over from one module to the next.
  return (
    <Dialog open={module !== null} onOpenChange={onClose}>
      {module && (
        <SheetContent data-testid="ombrix-detail-sheet">
          <Details key={module.entry.slug} {...module} onUninstall={onUninstall} />
        </SheetContent>
      )}
    </Dialog>
  )
}

type DetailsProps = ShownModule & Pick<ModuleDetailSheetProps, "onUninstall">

function Details({ entry, state, uninstallError, onInstall, onOpen, onUninstall }: DetailsProps) {
  const { t, i18n } = useTranslation()
  // These flags decide independently which buttons appear, so a module can offer both opening and
  // another action, such as an update.
  const { action, badge, canStillOpen, canUninstall } = state
  return (
    <>
      <header className="space-y-1 pr-8">
        <div className="flex flex-wrap items-center gap-2">
          <DialogTitle>{entry.displayName}</DialogTitle>
          {badge && <Badge>{t(`ombrix.badge_${badge}`)}</Badge>}
        </div>
        <DialogDescription>{entry.description}</DialogDescription>
      </header>
      <dl className="grid grid-cols-2 gap-3 text-sm">
        {factsOf(entry, state, t, i18n.language).map(([label, value]) => (
          <div key={label}>
            <dt className="text-muted-foreground">{label}</dt>
            <dd>{value}</dd>
          </div>
        ))}
      </dl>
      {uninstallError && (
        <p
          role="alert"
          data-testid="ombrix-sheet-uninstall-error"
          className="text-sm text-destructive"
        >
          {t("ombrix.uninstall_error")}
        </p>
      )}
      {canStillOpen && (
        <Button data-testid="ombrix-sheet-open" onClick={onOpen}>
          {t("ombrix.open")}
        </Button>
      )}
      {action && (
        <Button
          variant={action === "retry" ? "outline" : "default"}
          data-testid={action === "open" ? "ombrix-sheet-open" : "ombrix-sheet-install"}
          onClick={action === "open" ? onOpen : onInstall}
        >
          {t(`ombrix.${action}`)}
        </Button>
      )}
      {canUninstall && (
        <Uninstall name={entry.displayName} onUninstall={() => onUninstall(entry.slug)} />
      )}
    </>
  )
}

/**
 * Gives label and value pairs in the order they are shown. It is a plain function without hooks,
 * so the translator and the language are passed in.
 */
function factsOf(entry: ModuleCatalogEntry, state: ModuleCardView, t: Translate, language: string) {
  const release = preferredChannel(entry)
  const size = Number(release?.estimatedSizeBytes)
  // The labels also serve as React keys in the list, so two facts mustn't share one.
  const facts: [string, string][] = []
  if (release) {
    facts.push([t("ombrix.detail.version"), `v${release.moduleSemver}`])
    facts.push([t("ombrix.detail.channel"), release.channel])
    // A size that isn't a number drops its own row and leaves the others.
    if (Number.isFinite(size)) {
      facts.push([t("ombrix.detail.size"), formatFileSize(size, language)])
    }
  }
  // Added whether or not there is a release: a module without channels shows this row alone.
  facts.push([t("ombrix.detail.status"), statusText(state, t)])
  return facts
}

/**
 * The first match wins: work in progress, then the badge, then an error. A module with both a
 * badge and an error therefore reads as its badge here, and one with none of the three as not
 * installed.
 */
function statusText({ busyKey, badge, error }: ModuleCardView, t: Translate): string {
  if (busyKey) return t(`ombrix.${busyKey}`)
  if (badge) return t(`ombrix.badge_${badge}`)
  return t(error ? "ombrix.error" : "ombrix.not_installed")
}

/** Asks first. */
function Uninstall({ name, onUninstall }: { name: string; onUninstall: () => void }) {
  const { t } = useTranslation()
  // Local to this component, so closing the sheet forgets a question that was left open.
  const [asking, setAsking] = useState(false)
  // The first click changes nothing but this state; onUninstall runs from the second button.
  if (!asking) {
    return (
      <Button
        variant="outline"
        data-testid="ombrix-sheet-uninstall"
        onClick={() => setAsking(true)}
      >
        {t("ombrix.uninstall")}
      </Button>
    )
  }
  // The question names the module, and cancelling leads back to the single button.
  return (
    <div className="space-y-3 rounded-xl border p-4">
      <p data-testid="ombrix-sheet-uninstall-text" className="text-sm">
        {t("ombrix.uninstall_confirm", { name })}
      </p>
      <div className="flex flex-wrap justify-end gap-2">
        <Button
          variant="outline"
          data-testid="ombrix-sheet-uninstall-cancel"
          onClick={() => setAsking(false)}
        >
          {t("ombrix.uninstall_cancel")}
        </Button>
        <Button
          variant="destructive"
          data-testid="ombrix-sheet-uninstall-confirm"
          onClick={() => {
            // Puts the single button back before the removal is reported, so another try has to be
            // confirmed again.
            setAsking(false)
            onUninstall()
          }}
        >
          {t("ombrix.uninstall")}
        </Button>
      </div>
    </div>
  )
}
