import { RefreshCw, TriangleAlert } from "lucide-react"
import { useState } from "react"
import { Button, cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import { openAreasAtBoot } from "./areasRuntime"
import { type AreasBanner, areasBannerFor } from "./model/areasBanner"
import { useAreasStatusStore } from "./status"

async function retry(): Promise<TextKey | null> {
  await openAreasAtBoot().catch(() => undefined)
  return useAreasStatusStore.getState().status.kind === "open" ? null : "areas.retry_failed"
}

async function update(show: (message: TextKey) => void): Promise<TextKey | null> {
  try {
    const updater = await import("@/core/liveUpdate")
    const check = await updater.checkMobileUpdate()
    show(updater.updateCheckMessageKey(check))
    if (check.hasUpdate && !check.requiresNewerApk) {
      await updater.downloadAndApplyMobileUpdate(check)
    }
    return null
  } catch {
    return "areas.update_check_failed"
  }
}

/** Tells, above every screen, why the areas can't be opened and offers the way out. */
export function AreasBlockedBanner() {
  const banner = useAreasStatusStore(({ status }) => areasBannerFor(status))
  return banner && <AreasBannerCard banner={banner} />
}

export function AreasBannerCard({ banner }: { banner: AreasBanner }) {
  const { t } = useTranslation()
  const [isBusy, setIsBusy] = useState(false)
  const [message, setMessage] = useState<TextKey | null>(null)

  async function act(action: "retry" | "update") {
    setIsBusy(true)
    setMessage(null)
    const failure = await (action === "retry" ? retry() : update(setMessage))
    if (failure) setMessage(failure)
    setIsBusy(false)
  }

  return (
    <div
      role="alert"
      className="fixed inset-x-4 bottom-20 z-50 mx-auto max-w-md rounded-2xl border border-border bg-card p-4 text-card-foreground shadow-lg"
    >
      <p className="flex items-center gap-2 font-medium">
        <TriangleAlert className="size-5 shrink-0 text-destructive" aria-hidden />
        {t(banner.titleKey)}
      </p>
      <p className="mt-1 text-sm text-muted-foreground">{t(banner.bodyKey)}</p>
      <Button
        variant="outline"
        size="sm"
        className="mt-3"
        disabled={isBusy}
        onClick={() => act(banner.action)}
      >
        <RefreshCw className={cn("size-4", isBusy && "animate-spin")} aria-hidden />
        {t(banner.actionKey)}
      </Button>
      {message && <p className="mt-2 text-xs text-muted-foreground">{t(message)}</p>}
    </div>
  )
}
