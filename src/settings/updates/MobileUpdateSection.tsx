/*
 * Draws the settings card for over-the-air updates of the mobile app. useUpdate holds the state of
 * the check and the install; the card passes its phase and handlers on to UpdateRow, and draws the
 * found version and the blocked notice itself. The running version is read separately, once per
 * mount. The switch at the end reads and writes the stored otaMode and doesn't touch the check in
 * progress.
 */
import { CloudDownload, Download, RefreshCcwDot, Smartphone } from "lucide-react"
import { useEffect, useState } from "react"
import {
  checkMobileUpdate,
  downloadAndApplyMobileUpdate,
  getEffectiveVersion,
} from "@/core/liveUpdate"
import { usePreferencesStore } from "@/core/preferences"
import { OptionCard, OptionRow, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { UpdateRow } from "./UpdateRow"
import { useUpdate } from "./useUpdate"

export function MobileUpdateSection() {
  const { t } = useTranslation()
  const version = useEffectiveVersion()
  // The switch is on for "auto" and off for any other value; turning it off stores "manual".
  const otaMode = usePreferencesStore((state) => state.otaMode)
  const setOtaMode = usePreferencesStore((state) => state.setOtaMode)
  const { phase, found, onCheck, onDownload } = useUpdate({
    check: () => checkMobileUpdate(),
    install: (update) => downloadAndApplyMobileUpdate(update),
  })

  return (
    <OptionCard title={t("settings.sections.mobile_updates", "Actualización móvil")}>
      <OptionRow
        icon={<Smartphone />}
        title={t("settings.update_current_version", "Versión actual")}
        description={version ? `v${version}` : "—"}
      />
      {found && (
        <OptionRow
          icon={<CloudDownload />}
          title={t("settings.update_available_ota", "OTA disponible en servidor")}
          description={`v${found.latestVersion}`}
        />
      )}
      <UpdateRow
        phase={phase}
        latestVersion={found?.latestVersion}
        onCheck={onCheck}
        onDownload={onDownload}
      />
      {phase === "blocked" && found && (
        <OptionRow
          icon={<Download className="text-destructive" />}
          title={t("settings.update_requires_apk", "Requiere instalar la APK más reciente")}
          description={`v${found.latestVersion} · min APK ${found.minAppVersion}`}
        />
      )}
      <OptionRow
        inline
        icon={<RefreshCcwDot />}
        title={t("settings.update_auto", "Actualización automática")}
        titleId="settings-update-auto"
        description={t("settings.update_auto_desc", "Busca y aplica al iniciar la app")}
      >
        <Switch
          checked={otaMode === "auto"}
          onCheckedChange={(isOn) => setOtaMode(isOn ? "auto" : "manual")}
          aria-labelledby="settings-update-auto"
        />
      </OptionRow>
    </OptionCard>
  )
}

/**
 * Gives null until the version has been read, and stays null when reading fails, so the card shows
 * a dash in both cases.
 */
function useEffectiveVersion(): string | null {
  const [version, setVersion] = useState<string | null>(null)
  useEffect(() => {
    // The empty second handler keeps a failed read from becoming an unhandled rejection.
    getEffectiveVersion().then(setVersion, () => {})
  }, [])
  return version
}
