import { CloudDownload, History, Info } from "lucide-react"
import { toast } from "sonner"
import { z } from "zod"
import { type DesktopBridge, desktopVersion } from "@/core/platform"
import { OptionCard, OptionRow } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"
import { UpdateRow } from "./UpdateRow"
import { useUpdate } from "./useUpdate"

const text = z.string().optional().catch(undefined)

/** What the shell knows of its updates. */
const desktopUpdate = z.object({
  hasUpdate: z.boolean().default(false),
  latestVersion: text,
  releaseDate: text,
  lastUpdateDate: text,
})

function required<Operation>(operation: Operation | undefined): Operation {
  if (!operation) throw new Error("this desktop shell doesn't update itself")
  return operation
}

const day = (iso: string | null | undefined) => writtenDate(iso, { dateStyle: "medium" }) || "—"

export function DesktopUpdateSection({ desktop }: { desktop: DesktopBridge }) {
  const { t } = useTranslation()
  const { phase, found, onCheck, onDownload } = useUpdate({
    check: async () =>
      desktopUpdate.parse(await required(desktop.checkForUpdates?.bind(desktop))()),
    async install() {
      await required(desktop.downloadAndInstall?.bind(desktop))()
      toast.success(t("settings.update_download_done", "Instalando actualización..."))
    },
  })

  return (
    <OptionCard title={t("settings.sections.updates", "Updates")}>
      <OptionRow
        icon={<Info />}
        title={t("settings.about_app_version", "App version")}
        description={desktopVersion() ?? "1.0.0"}
      />
      <OptionRow
        icon={<History />}
        title={t("settings.update_last_ota", "Última OTA instalada")}
        description={day(found?.lastUpdateDate)}
      />
      {found?.latestVersion && (
        <OptionRow
          icon={<CloudDownload />}
          title={t("settings.update_available_ota", "OTA disponible en servidor")}
          description={`v${found.latestVersion} — ${day(found.releaseDate)}`}
        />
      )}
      <UpdateRow
        phase={phase}
        latestVersion={found?.latestVersion}
        onCheck={onCheck}
        onDownload={onDownload}
      />
    </OptionCard>
  )
}
