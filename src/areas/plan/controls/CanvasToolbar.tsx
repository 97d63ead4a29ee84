import { ArrowLeft, Check, Cpu, House, Image, Lock, LockOpen, type LucideIcon } from "lucide-react"
import { cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { CanvasLocks } from "../model/canvasNodes"
import { EditStrip, type EditStripProps } from "./EditStrip"
import type { PanelId } from "./panels"
import { STACKED, ToolbarButton } from "./ToolbarButton"

interface CanvasToolbarProps extends Omit<EditStripProps, "decoration"> {
  decoration: EditStripProps["decoration"] | undefined
  selectionSize: number
  activePanel: PanelId | null
  onTogglePanel: (panel: PanelId) => void
  onBack: () => void
  locks: CanvasLocks
  onToggleLock: (layer: keyof CanvasLocks) => void
}

const TABS: { id: PanelId; icon: LucideIcon; label: TextKey; aria: TextKey }[] = [
  { id: "ico", icon: House, label: "rooms.panel_ico", aria: "rooms.panel_ico_aria" },
  { id: "dev", icon: Cpu, label: "rooms.panel_dev", aria: "rooms.panel_dev_aria" },
  { id: "img", icon: Image, label: "rooms.panel_img", aria: "rooms.panel_img_aria" },
]

const LOCKS: { id: keyof CanvasLocks; label: TextKey; aria: TextKey }[] = [
  { id: "ico", label: "rooms.lock_icons", aria: "rooms.aria_lock_icons" },
  { id: "dev", label: "rooms.lock_devices", aria: "rooms.aria_lock_devices" },
]

export function CanvasToolbar(props: CanvasToolbarProps) {
  const { decoration, selectionSize, activePanel, locks, actions } = props
  const { t } = useTranslation()
  return (
    <div
      data-testid="canvas-toolbar"
      className="relative z-20 flex h-12 shrink-0 items-center border-b bg-card px-1 max-lg:h-[48px] max-lg:px-[4px] sm:gap-1 lg:px-2"
    >
      <ToolbarButton data-testid="room-canvas-back" className={STACKED} onClick={props.onBack}>
        <ArrowLeft aria-hidden />
        {t("rooms.canvas_back", "Atrás")}
      </ToolbarButton>
      {decoration && (
        <ToolbarButton
          data-testid="canvas-done-btn"
          className="bg-primary px-3 text-primary-foreground hover:bg-primary/90 hover:text-primary-foreground max-lg:h-[40px] max-lg:px-[8px] max-lg:text-[12px]"
          onClick={actions.deselect}
        >
          {selectionSize > 1 ? (
            <>
              <Check aria-hidden />
              {t("rooms.canvas_selected_short", { count: selectionSize })}
            </>
          ) : (
            t("rooms.canvas_done", "✓ Listo")
          )}
        </ToolbarButton>
      )}
      <div className="flex lg:mx-1 lg:gap-1 lg:border-x lg:px-2">
        {TABS.map(({ id, icon: Icon, label, aria }) => (
          <ToolbarButton
            key={id}
            data-testid={`topbar-btn-${id}`}
            aria-label={`${t(aria)}: ${t(label)}`}
            aria-pressed={activePanel === id}
            className={cn(STACKED, "aria-pressed:bg-accent aria-pressed:text-accent-foreground")}
            onClick={() => props.onTogglePanel(id)}
          >
            <Icon aria-hidden />
            {t(label)}
          </ToolbarButton>
        ))}
      </div>
      <div
        data-testid="canvas-toolbar-edit"
        className={cn(
          "scrollbar-none flex min-w-0 flex-1 items-center overflow-x-auto",
          decoration &&
            "max-[87.5rem]:absolute max-[87.5rem]:inset-x-0 max-[87.5rem]:top-full max-[87.5rem]:border-b max-[87.5rem]:bg-card max-[87.5rem]:py-1",
        )}
      >
        {decoration && (
          <EditStrip
            decoration={decoration}
            actions={actions}
            canUndo={props.canUndo}
            canRedo={props.canRedo}
          />
        )}
      </div>
      <div className="ml-auto flex lg:gap-1">
        {LOCKS.map(({ id, label, aria }) => {
          const Icon = locks[id] ? Lock : LockOpen
          return (
            <ToolbarButton
              key={id}
              data-testid={`canvas-lock-${id}`}
              aria-label={t(aria)}
              aria-pressed={locks[id]}
              className={cn(STACKED, "aria-pressed:bg-warn/15 aria-pressed:text-warn")}
              onClick={() => props.onToggleLock(id)}
            >
              <Icon aria-hidden />
              {t(label)}
            </ToolbarButton>
          )
        })}
      </div>
    </div>
  )
}
