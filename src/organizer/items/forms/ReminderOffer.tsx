import { BellOff } from "lucide-react"
import { toast } from "sonner"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { organizerNotificationsPort } from "@/organizer/data/notifications"
import { useOrganizerQuery } from "@/organizer/data/runtime"
import { setOrganizerReminders } from "@/organizer/items/reminders"

/** Whoever sets a time expects to be reminded, and isn't until reminders are turned on. */
export function ReminderOffer() {
  const { t } = useTranslation()
  const isOn = useOrganizerQuery(
    "pref:reminders_enabled",
    (store) => store.preferences.get("reminders_enabled"),
    true,
  ).data
  if (isOn || !organizerNotificationsPort()) return null

  async function turnOn() {
    const change = await setOrganizerReminders(true).catch(() => null)
    if (!change) toast.error(t("organizer.local.reminders_error"))
    else if (change === "permission-denied") toast.error(t("organizer.local.reminders_denied"))
  }
  return (
    <Button
      type="button"
      variant="outline"
      data-testid="reminder-offer"
      onClick={() => void turnOn()}
    >
      <BellOff aria-hidden />
      {t("organizer.local.reminders_enable")}
    </Button>
  )
}
