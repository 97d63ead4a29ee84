import { Palette } from "lucide-react"
import {
  DEFAULT_OVERVIEW_HOLOGRAM_COLOR,
  isOverviewHologramColor,
  OVERVIEW_HOLOGRAM_COLORS,
  rgbCss,
} from "@/areas/roomLook"
import { useOwnPreferences } from "@/core/preferences"
import { cn, OptionRow } from "@/core/ui"
import { tKey, useTranslation } from "@/i18n"
import { Choice } from "./Choice"
import { PreferenceSaveStatus } from "./PreferenceSaveStatus"
import { usePreferenceSave } from "./usePreferenceSave"

export function HologramColorRow() {
  const { t } = useTranslation()
  const save = usePreferenceSave("overview_hologram_color")
  const stored = useOwnPreferences()?.overview_hologram_color
  const shown = isOverviewHologramColor(stored) ? stored : DEFAULT_OVERVIEW_HOLOGRAM_COLOR

  return (
    <OptionRow
      icon={<Palette />}
      title={t("settings.overview_hologram_color_label", "Hologram color")}
      titleId="settings-overview-hologram-color"
      description={t(
        "settings.overview_hologram_color_hint",
        "Room color when it is shown as a hologram",
      )}
    >
      <div
        role="radiogroup"
        aria-labelledby="settings-overview-hologram-color"
        className="flex gap-4 py-1"
      >
        {OVERVIEW_HOLOGRAM_COLORS.map(({ id, main, glow }) => {
          const name = t(tKey(`settings.overview_color_${id}`))
          return (
            <Choice
              key={id}
              name="overview-hologram-color"
              checked={id === shown}
              disabled={save.disabled}
              onChoose={() => void save.submit(id)}
              title={name}
              style={{ background: `linear-gradient(135deg, ${rgbCss(glow)}, ${rgbCss(main)})` }}
              className={cn(
                "touch-target size-8 rounded-full forced-color-adjust-none",
                id === shown && "scale-110 ring-2 ring-ring ring-offset-2 ring-offset-card",
              )}
            >
              <span className="sr-only">{name}</span>
            </Choice>
          )
        })}
      </div>
      <PreferenceSaveStatus save={save} />
    </OptionRow>
  )
}
