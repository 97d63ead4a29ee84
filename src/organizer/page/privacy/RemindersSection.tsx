import { useState } from "react"
import { logger } from "@/core/log"
import { Button, SwitchLine } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { organizerNotificationsPort } from "@/organizer/data/notifications"
import { useOrganizerPreference } from "@/organizer/items/preferences"
import { setOrganizerReminders, useRemindersRevokedStore } from "@/organizer/items/reminders"
import { OrganizerDisclosureText } from "@/organizer/page/gate"
import { PrivacyLine, PrivacySection } from "./PrivacySection"

export function RemindersSection() {
  const { t } = useTranslation()
  return (
    <PrivacySection testId="privacy-reminders" title={t("organizer.local.reminders_title")}>
      {organizerNotificationsPort() ? (
        <ReminderSwitches />
      ) : (
        <p data-testid="privacy-reminders-unavailable" className="text-sm text-muted-foreground">
          {t("organizer.local.reminders_unavailable")}
        </p>
      )}
    </PrivacySection>
  )
}

function ReminderSwitches() {
  const { t } = useTranslation()
  const [enabled] = useOrganizerPreference("reminders_enabled")
  const [showTitle, setShowTitle] = useOrganizerPreference("reminders_show_title")
  const isRevoked = useRemindersRevokedStore((store) => store.revoked)
  const [status, setStatus] = useState<"idle" | "busy" | "denied" | "error">("idle")

  async function toggle() {
    setStatus("busy")
    try {
      const change = await setOrganizerReminders(!enabled)
      setStatus(change === "permission-denied" ? "denied" : "idle")
    } catch (error) {
      logger.warn("[organizer] cambiar los recordatorios falló", error)
      setStatus("error")
    }
  }

  return (
    <>
      <OrganizerDisclosureText messages={["m8"]} />
      <p className="text-sm text-muted-foreground">{t("organizer.local.reminders_approximate")}</p>
      <Button
        variant={enabled ? "outline" : "default"}
        data-testid="privacy-reminders-toggle"
        disabled={status === "busy"}
        onClick={() => void toggle()}
      >
        {t(enabled ? "organizer.local.reminders_disable" : "organizer.local.reminders_enable")}
      </Button>
      {enabled && (
        <>
          <SwitchLine
            label={t("organizer.local.reminders_show_title")}
            testId="privacy-reminders-show-title"
            checked={showTitle}
            onChange={setShowTitle}
          />
          <p className="text-xs text-muted-foreground">
            {t("organizer.local.reminders_show_title_warning")}
          </p>
        </>
      )}
      {isRevoked && !enabled && (
        <PrivacyLine alert testId="privacy-reminders-revoked">
          {t("organizer.local.reminders_revoked")}
        </PrivacyLine>
      )}
      {(status === "denied" || status === "error") && (
        <PrivacyLine alert testId={`privacy-reminders-${status}`}>
          {t(`organizer.local.reminders_${status}`)}
        </PrivacyLine>
      )}
    </>
  )
}
