import { AreaIconGlyph } from "@/areas/stage"
import { publicFile } from "@/core/config"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { AreaIcon, RoomMode } from "@/places/database"

interface RoomModePickerProps {
  value: RoomMode
  icon: AreaIcon
  isRoom3dEnabled: boolean
  onChange: (mode: RoomMode) => void
}

export function RoomModePicker({ value, icon, isRoom3dEnabled, onChange }: RoomModePickerProps) {
  const { t } = useTranslation()
  const modes: RoomMode[] = isRoom3dEnabled
    ? ["simple", "2d", "3d", "video"]
    : ["simple", "2d", "video"]
  return (
    <fieldset>
      <legend className="mb-2 text-sm font-medium">{t("rooms.mode_label", "Modo de área")}</legend>
      <div
        role="radiogroup"
        className={cn("grid gap-2", isRoom3dEnabled ? "grid-cols-2" : "grid-cols-3")}
      >
        {modes.map((mode) => (
          // biome-ignore lint/a11y/useSemanticElements: the whole tile with its picture is the choice.
          <button
            key={mode}
            type="button"
            role="radio"
            aria-checked={mode === value}
            disabled={mode === "video"}
            data-testid={`room-mode-${mode}`}
            onClick={() => onChange(mode)}
            className={cn(
              "flex flex-col items-center gap-1.5 rounded-xl border p-2 text-sm font-medium",
              "transition-colors disabled:opacity-50",
              mode === value
                ? "border-primary bg-accent text-accent-foreground"
                : "not-disabled:hover:bg-accent/50",
            )}
          >
            {mode === "simple" ? (
              <AreaIconGlyph icon={icon} className="h-14" size={40} strokeWidth={1.5} />
            ) : (
              <img
                src={publicFile(`/area-modes/${mode}.png`)}
                alt=""
                className="h-14 object-contain"
              />
            )}
            {t(`rooms.mode_${mode}`)}
            {mode === "video" && (
              <span className="text-xs font-normal text-muted-foreground">
                {t("rooms.mode_coming_soon", "Próximamente")}
              </span>
            )}
          </button>
        ))}
      </div>
    </fieldset>
  )
}
