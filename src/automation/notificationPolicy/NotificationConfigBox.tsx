import type { TagNotifConfig } from "@/core/tags"
import { useTranslation } from "@/i18n"
import { ActiveRow, ChannelsRow, DelayRow, LevelRow } from "./BasicRows"
import { QuietHoursRow, RepeatRow } from "./TimingRows"

export interface PolicyProps {
  value: TagNotifConfig
  onChange: (value: TagNotifConfig) => void
}

export function NotificationConfigBox(props: PolicyProps) {
  const { t } = useTranslation()
  return (
    <section data-testid="notif-config-box" className="space-y-2">
      <h3 className="text-label text-muted-foreground">
        {t("tags.notif.section", "Notificación")}
      </h3>
      <ActiveRow {...props} />
      <LevelRow {...props} />
      <ChannelsRow {...props} />
      <DelayRow {...props} />
      <QuietHoursRow {...props} />
      <RepeatRow {...props} />
    </section>
  )
}
