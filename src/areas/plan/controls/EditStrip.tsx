import { ArrowDown, ArrowUp, Minus, Plus, Redo2, Trash2, Undo2 } from "lucide-react"
import type { ReactNode } from "react"
import { cn } from "@/core/ui"
import { useTranslation, withDecimals } from "@/i18n"
import type { RoomDecoration } from "@/places/layout"
import type { CanvasLayoutActions } from "../useCanvasLayoutActions"
import { STACKED, ToolbarButton } from "./ToolbarButton"

export interface EditStripProps {
  decoration: RoomDecoration
  actions: CanvasLayoutActions
  canUndo: boolean
  canRedo: boolean
}

const TURNS = [
  { by: -5, text: "−5°", id: "decoration-rotate-left" },
  { by: 5, text: "+5°", id: "decoration-rotate-right" },
  { by: 45, text: "45°", id: "decoration-rotate-45" },
  { by: 90, text: "90°", id: "decoration-rotate-90" },
]

export function EditStrip({ decoration, actions, canUndo, canRedo }: EditStripProps) {
  const { t } = useTranslation()
  const { scale, rotation, opacity = 1 } = decoration
  const percent = Math.round(opacity * 100)
  const turnButtons = TURNS.map(({ by, text, id }) => (
    <ToolbarButton
      key={id}
      data-testid={id}
      aria-label={t("rooms.aria_rotate", { delta: by })}
      className="tabular"
      onClick={() => actions.handleRotate(by)}
    >
      {text}
    </ToolbarButton>
  ))
  return (
    // A phone shows it in two rows: keys beside the screen would be found by nobody.
    <div className="flex items-end divide-x *:px-2 max-[87.5rem]:mx-auto max-sm:w-full max-sm:flex-wrap max-sm:justify-between max-sm:gap-y-1 max-sm:divide-x-0 max-sm:*:px-1">
      <Group>
        <ToolbarButton
          data-testid="decoration-delete"
          aria-label={t("rooms.aria_delete", "Eliminar seleccionado")}
          className="text-danger hover:bg-danger/10 hover:text-danger"
          onClick={actions.handleRemoveSelectedDecoration}
        >
          <Trash2 aria-hidden />
        </ToolbarButton>
      </Group>
      <Group
        caption={t("rooms.deco_group_size", "Tamaño")}
        value={`${withDecimals(Math.round(scale * 10) / 10, 1)}×`}
        valueId="decoration-scale-value"
      >
        <ToolbarButton
          data-testid="decoration-scale-down"
          aria-label={t("rooms.aria_scale_down", "Reducir tamaño")}
          onClick={() => actions.handleResize(-0.25)}
        >
          <Minus aria-hidden />
        </ToolbarButton>
        <ToolbarButton
          data-testid="decoration-scale-up"
          aria-label={t("rooms.aria_scale_up", "Aumentar tamaño")}
          onClick={() => actions.handleResize(0.25)}
        >
          <Plus aria-hidden />
        </ToolbarButton>
      </Group>
      <Group
        caption={t("rooms.decorations_rotate", "Rotar")}
        value={`${rotation}°`}
        valueId="decoration-rotation-value"
      >
        {turnButtons}
      </Group>
      <Group caption={t("rooms.deco_group_layer", "Capa")}>
        <ToolbarButton
          data-testid="decoration-send-backward"
          className={STACKED}
          aria-label={t("rooms.aria_send_backward", "Enviar atrás")}
          onClick={() => actions.handleDecorationOrder("backward")}
        >
          <ArrowDown aria-hidden />
          {t("rooms.decorations_send_backward", "Atrás")}
        </ToolbarButton>
        <ToolbarButton
          data-testid="decoration-bring-forward"
          className={STACKED}
          aria-label={t("rooms.aria_bring_forward", "Traer adelante")}
          onClick={() => actions.handleDecorationOrder("forward")}
        >
          <ArrowUp aria-hidden />
          {t("rooms.decorations_bring_forward", "Delante")}
        </ToolbarButton>
      </Group>
      <Group caption={t("rooms.deco_group_opacity", "Opacidad")} value={`${percent}%`}>
        <input
          type="range"
          data-testid="decoration-opacity-slider"
          aria-label={t("rooms.aria_opacity", "Opacidad")}
          min={40}
          max={100}
          value={percent}
          className="h-8 w-[96px] accent-primary max-lg:h-[48px]"
          onChange={(event) => actions.handleOpacity(Number(event.target.value) / 100)}
        />
      </Group>
      <Group className="sticky right-0 bg-card max-sm:static">
        <ToolbarButton
          data-testid="canvas-undo"
          aria-label={t("rooms.aria_undo", "Deshacer")}
          disabled={!canUndo}
          onClick={actions.undo}
        >
          <Undo2 aria-hidden />
        </ToolbarButton>
        <ToolbarButton
          data-testid="canvas-redo"
          aria-label={t("rooms.aria_redo", "Rehacer")}
          disabled={!canRedo}
          onClick={actions.redo}
        >
          <Redo2 aria-hidden />
        </ToolbarButton>
      </Group>
    </div>
  )
}

interface GroupProps {
  caption?: string
  value?: string
  valueId?: string
  className?: string
  children: ReactNode
}

function Group({ caption, value, valueId, className, children }: GroupProps) {
  return (
    <div className={cn("flex shrink-0 flex-col items-start", className)}>
      {caption && (
        // The value stands at the start of its group: on a phone the strip's end is out of sight.
        <span className="flex items-baseline gap-1 px-1.5 text-[11px] leading-[12px] font-semibold text-muted-foreground">
          {caption}
          {value && (
            <output
              data-testid={valueId}
              className="tabular text-[12px] leading-[12px] text-foreground"
            >
              {value}
            </output>
          )}
        </span>
      )}
      <div className="flex items-center">{children}</div>
    </div>
  )
}
