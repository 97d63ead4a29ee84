import { LayoutGrid, ScanQrCode } from "lucide-react"
import { useEffect, useState } from "react"
import { useStore } from "zustand"
import { useAuthStore } from "@/core/session"
import { Button, OptionCard, OptionRow, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useAreasStatusStore } from "@/places/runtime"
import { SenderSteps } from "./SenderSteps"
import { createSenderController } from "./senderController"
import { type LanSenderDeps, realSenderDeps } from "./senderDeps"

/** "Copy to desktop": sends the areas of this phone over the local network. */
export function RedIvavSection({
  loadDeps = realSenderDeps,
}: {
  loadDeps?: () => Promise<LanSenderDeps>
}) {
  const { t } = useTranslation()
  const [controller] = useState(() => createSenderController(loadDeps))
  useEffect(() => controller.mount(), [controller])
  const view = useStore(controller.view)
  return (
    <OptionCard title={t("settings.sections.lan_sync")}>
      <p className="p-4 text-sm text-muted-foreground">{t("settings.lan_sync.intro")}</p>
      {view.phase === "idle" ? (
        <ChooseAndStart onStart={controller.start} />
      ) : (
        <SenderSteps view={view} controller={controller} />
      )}
    </OptionCard>
  )
}

function ChooseAndStart({ onStart }: { onStart: (selection: { areas: boolean }) => void }) {
  const { t } = useTranslation()
  const [isChosen, setIsChosen] = useState(true)
  const isOpen = useAreasStatusStore(({ status }) => status.kind === "open")
  const isSignedIn = useAuthStore(({ user }) => user !== null)
  const isAvailable = isOpen && isSignedIn
  const areas = isChosen && isAvailable
  const title = t("settings.lan_sync.what_areas")
  return (
    <>
      <OptionRow
        inline
        icon={<LayoutGrid />}
        title={title}
        description={isAvailable ? undefined : t("settings.lan_sync.areas_unavailable")}
      >
        <Switch
          aria-label={title}
          checked={areas}
          disabled={!isAvailable}
          onCheckedChange={setIsChosen}
        />
      </OptionRow>
      <div className="p-4">
        <Button className="w-full sm:w-auto" disabled={!areas} onClick={() => onStart({ areas })}>
          <ScanQrCode aria-hidden />
          {t("settings.lan_sync.start")}
        </Button>
      </div>
    </>
  )
}
