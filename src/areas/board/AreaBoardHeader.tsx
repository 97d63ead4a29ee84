/*
 * Draws the bar that stays at the top of the board while it scrolls, with the way back, the area's
 * name, mode and device count, and the edit button. Whether the board is being edited is decided
 * by its parent: this component only shows the flag and reports clicks through its callbacks.
 */
import { ArrowLeft } from "lucide-react"
import { AreaIconGlyph } from "@/areas/stage"
import { Button, useHeadingFocus } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LocalRoom } from "@/places/runtime"

interface AreaBoardHeaderProps {
  room: LocalRoom
  /** Null while nobody knows the devices. */
  deviceCount: number | null
  /**
   * Sets the button's variant, label and aria-pressed together, so sight and screen reader get the
   * same state.
   */
  editing: boolean
  onBack: () => void
  onToggleEdit: () => void
}

export function AreaBoardHeader(props: AreaBoardHeaderProps) {
  const { room, deviceCount, editing, onBack, onToggleEdit } = props
  // The mode's text key is built from room.mode and has no fallback text here, so a new mode needs
  // its own rooms.mode_ translation. The count is compared with null rather than tested for truth,
  // so 0 is still shown.
  const { t } = useTranslation()
  // Spread onto the h1 below, whose outline-none class hides the outline when it has focus.
  const heading = useHeadingFocus()
  return (
    <header
      data-testid="area-board-header"
      className="sticky top-0 z-10 -mx-4 flex flex-wrap items-center gap-2 border-b bg-background px-2 py-2"
    >
      <Button
        variant="ghost"
        size="icon"
        data-testid="area-board-back"
        aria-label={t("rooms.back", "Volver")}
        onClick={onBack}
      >
        <ArrowLeft aria-hidden className="size-5" />
      </Button>
      <AreaIconGlyph icon={room.icon} className="size-6 shrink-0 text-leaf" />
      <div className="min-w-0 flex-1 basis-24 pl-1">
        <h1
          {...heading}
          className="line-clamp-2 leading-tight font-semibold break-words outline-none"
        >
          {room.name}
        </h1>
        <p className="text-xs text-muted-foreground">
          <span data-testid="area-board-mode">{t(`rooms.mode_${room.mode}`)}</span>
          {deviceCount !== null && (
            <>
              {" · "}
              <span data-testid="area-board-device-count">
                {t("rooms.simple_device_count", "{{count}} equipos", { count: deviceCount })}
              </span>
            </>
          )}
        </p>
      </div>
      <Button
        variant={editing ? "default" : "outline"}
        aria-pressed={editing}
        data-testid="area-board-edit"
        className="ml-auto max-w-36 shrink leading-tight whitespace-normal"
        onClick={onToggleEdit}
      >
        {editing
          ? t("rooms.simple_done", "Listo")
          : t("rooms.simple_edit_devices", "Elegir equipos")}
      </Button>
    </header>
  )
}
