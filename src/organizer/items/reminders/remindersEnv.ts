import { onPhoneResume } from "@/core/platform"
import { i18n } from "@/i18n"
import { createRemindersChannel, organizerNotificationsPort } from "@/organizer/data/notifications"
import { getOpenOrganizer } from "@/organizer/data/runtime"
import type { RemindersEnv } from "./reminderPass"

export const remindersEnv: RemindersEnv = {
  port: organizerNotificationsPort,
  ensureChannel: createRemindersChannel,
  repos: getOpenOrganizer,
  text: (itemTitle) => ({
    title: i18n.t("organizer.local.reminder_title"),
    body: itemTitle ?? i18n.t("organizer.local.reminder_body"),
  }),
  now: () => new Date(),
  onResume: onPhoneResume,
}
