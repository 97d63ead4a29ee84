import { ChevronRight, Clock } from "lucide-react"
import { useState } from "react"
import { isKnownTimezone, useOwnPreferences } from "@/core/preferences"
import { Button, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { formatTimezoneName } from "./model/timezoneSearch"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { TimezonePicker } from "./TimezonePicker"
import { usePreferenceSave } from "./usePreferenceSave"

export function TimezoneRow() {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  const save = usePreferenceSave("timezone")
  const stored = useOwnPreferences()?.timezone
  const zone = isKnownTimezone(stored) ? stored : undefined
  const title = t("settings.timezone_label", "Time zone")
  const shown = zone
    ? formatTimezoneName(zone)
    : t("settings.timezone_placeholder", "Choose a time zone")

  return (
    <OptionRow
      icon={<Clock />}
      title={title}
      titleId="settings-general-timezone"
      description={
        stored && !zone
          ? t("settings.preference_invalid_value", "This saved value needs to be updated.")
          : t("settings.timezone_hint", "Used for quiet hours and local times")
      }
    >
      <Button
        variant="outline"
        className="min-h-8 w-full justify-between px-3 font-normal pointer-coarse:min-h-11"
        aria-haspopup="dialog"
        aria-label={`${title}: ${shown}`}
        disabled={save.disabled}
        onClick={() => setOpen(true)}
      >
        <span className="truncate">{shown}</span>
        <ChevronRight aria-hidden className="text-muted-foreground" />
      </Button>
      <PreferenceSaveStatus save={save} />
      {isOpen && (
        <TimezonePicker
          current={zone}
          disabled={save.disabled}
          onClose={() => setOpen(false)}
          onChoose={(chosen) => {
            setOpen(false)
            void save.submit(chosen)
          }}
        />
      )}
    </OptionRow>
  )
}
