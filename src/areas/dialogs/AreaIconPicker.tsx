import { AreaIconGlyph } from "@/areas/stage"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AREA_ICONS, type AreaIcon } from "@/places/database"

interface AreaIconPickerProps {
  value: AreaIcon
  onChange: (icon: AreaIcon) => void
}

export function AreaIconPicker({ value, onChange }: AreaIconPickerProps) {
  const { t } = useTranslation()
  return (
    <fieldset>
      <legend className="mb-2 text-sm font-medium">{t("rooms.create_icon", "Icono")}</legend>
      <div role="radiogroup" className="grid grid-cols-5 gap-2">
        {AREA_ICONS.map((icon) => (
          // biome-ignore lint/a11y/useSemanticElements: the whole tile with its glyph is the choice.
          <button
            key={icon}
            type="button"
            role="radio"
            aria-checked={icon === value}
            aria-label={t(`rooms.icon_${icon}`)}
            title={t(`rooms.icon_${icon}`)}
            data-testid={`area-icon-${icon}`}
            onClick={() => onChange(icon)}
            className={cn(
              "flex h-12 items-center justify-center rounded-xl border transition-colors",
              icon === value
                ? "border-primary bg-accent text-accent-foreground"
                : "text-muted-foreground hover:bg-accent/50",
            )}
          >
            <AreaIconGlyph icon={icon} className="size-6" />
          </button>
        ))}
      </div>
    </fieldset>
  )
}
