import { Box } from "lucide-react"
import {
  DEFAULT_OVERVIEW_ROOM_STYLE,
  isOverviewRoomStyle,
  OVERVIEW_ROOM_STYLES,
} from "@/areas/roomLook"
import { useOwnPreferences } from "@/core/preferences"
import { cn, OptionRow } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { Choice } from "./Choice"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { usePreferenceSave } from "./usePreferenceSave"

export function RoomStyleRow() {
  const { t } = useTranslation()
  const save = usePreferenceSave("overview_room_style")
  const stored = useOwnPreferences()?.overview_room_style
  const shown = isOverviewRoomStyle(stored) ? stored : DEFAULT_OVERVIEW_ROOM_STYLE

  return (
    <OptionRow
      icon={<Box />}
      title={t("settings.overview_room_style_label", "Room style")}
      titleId="settings-overview-room-style"
      description={t("settings.overview_room_style_hint", "How the 3D room looks in the Overview")}
    >
      <div
        role="radiogroup"
        aria-labelledby="settings-overview-room-style"
        className="grid w-full grid-cols-2 rounded-lg bg-muted p-1"
      >
        {OVERVIEW_ROOM_STYLES.map((style) => (
          <Choice
            key={style}
            name="overview-room-style"
            checked={style === shown}
            disabled={save.disabled}
            onChoose={() => void save.submit(style)}
            className={cn(
              "flex min-h-9 items-center justify-center rounded-md px-2 text-sm font-medium",
              "text-muted-foreground pointer-coarse:min-h-11",
              style === shown && "bg-card text-foreground shadow-xs dark:bg-input/60",
            )}
          >
            {t(`settings.overview_room_style_${style}`)}
          </Choice>
        ))}
      </div>
      <PreferenceSaveStatus save={save} />
    </OptionRow>
  )
}
