/*
 * Loads the receiving section on demand, so its code is fetched apart from the page that shows it.
 * Until then a card with a loading text stands in, and after a failed load a card with a button to
 * try again.
 */
import { lazyPart } from "@/core/lazy"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { ReceiveCard } from "./ReceiveCard"

/**
 * The import is mapped to the named export, since the module has no default one.
 */
export const LazyReceiveSection = lazyPart(
  () => import("./LanReceiveSection").then((module) => module.LanReceiveSection),
  { Waiting: Checking, Failed: NotLoaded },
)

function Checking() {
  const { t } = useTranslation()
  return <ReceiveCard text={t("settings.lan_receive.loading")} />
}

function NotLoaded({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation()
  return (
    <ReceiveCard text={t("settings.lan_receive.unavailable_load")}>
      <div className="p-4">
        <Button variant="outline" onClick={onRetry}>
          {t("common.try_again", "Try again")}
        </Button>
      </div>
    </ReceiveCard>
  )
}
