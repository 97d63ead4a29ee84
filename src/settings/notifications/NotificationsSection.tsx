import { Music } from "lucide-react"
import { toast } from "sonner"
import { AdminsOnly, TagGroupsList } from "@/automation/tags"
import { reportError } from "@/core/log"
import { isNativeRuntime } from "@/core/platform"
import { useOwnPreferences } from "@/core/preferences"
import { useAuthStore } from "@/core/session"
import { Button, OptionCard, OptionRow, Switch } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { PreferenceSaveStatus, usePreferenceSave } from "@/settings/general"
import { openNotificationChannelSettings } from "./channelSettings"
import { NOTIFICATION_LEVELS } from "./levels"

const ALERT_GROUPS = ["notificacion"] as const

export function NotificationsSection() {
  const { t } = useTranslation()
  const isAdmin = useAuthStore((state) => state.user?.role === "admin")
  return (
    <>
      <section className="flex flex-col gap-2">
        <h2 className="px-1 text-label text-muted-foreground">
          {t("settings.notification_alerts.title", "Tus avisos")}
        </h2>
        {isAdmin ? (
          <TagGroupsList
            onlyCategories={ALERT_GROUPS}
            notificationCreateLabel={t("settings.notification_alerts.create", "Crear aviso")}
          />
        ) : (
          <AdminsOnly testId="notification-alerts-forbidden" />
        )}
      </section>
      <OptionCard title={t("settings.sections.notifications", "Notificaciones")}>
        {NOTIFICATION_LEVELS.map((level) => (
          <LevelRow key={level.id} level={level} />
        ))}
      </OptionCard>
    </>
  )
}

function LevelRow({ level }: { level: (typeof NOTIFICATION_LEVELS)[number] }) {
  const { t } = useTranslation()
  const save = usePreferenceSave(level.enabledKey)
  const isOn = useOwnPreferences()?.[level.enabledKey] !== false
  const label = t(level.labelKey)
  const chooseSound = () =>
    openNotificationChannelSettings(level.id).catch((error) => {
      reportError(error, { context: "notifications" })
      toast.error(t("common.something_went_wrong"))
    })

  return (
    <OptionRow
      icon={level.icon}
      title={label}
      description={t("settings.notif_sound_desc", "Elegí el sonido de este nivel desde tu móvil")}
    >
      <div className="flex items-center justify-between gap-3">
        <Button
          variant="outline"
          size="sm"
          data-testid={`notif-sound-${level.id}`}
          aria-label={`${t("settings.notif_sound_choose", "Sonido")}: ${label}`}
          disabled={!isNativeRuntime()}
          onClick={chooseSound}
        >
          <Music aria-hidden="true" />
          {t("settings.notif_sound_choose", "Sonido")}
        </Button>
        <Switch checked={isOn} aria-label={label} onCheckedChange={(on) => void save.submit(on)} />
      </div>
      <PreferenceSaveStatus save={save} />
    </OptionRow>
  )
}
