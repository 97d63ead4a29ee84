import { ArrowLeft, BadgeCheck, Cpu, SquareFunction } from "lucide-react"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"

export type EditorPanel = "devices" | "funciones"

const TABS = [
  { id: "devices", icon: Cpu, label: "logic.group_devices" },
  { id: "funciones", icon: SquareFunction, label: "logic.group_funciones" },
] as const

interface TopBarProps {
  onBack: () => void
  /** Nothing to work with until a flow is there. */
  tools?: {
    activePanel: EditorPanel | null
    canVerify: boolean
    onToggle: (panel: EditorPanel) => void
    onVerify: () => void
  }
}

export function TopBar({ onBack, tools }: TopBarProps) {
  const { t } = useTranslation()
  return (
    <div
      data-testid="logic-topbar"
      className="flex min-h-12 shrink-0 flex-wrap items-center gap-1 border-b bg-card px-1"
    >
      <Button
        variant="ghost"
        size="icon"
        data-testid="logic-canvas-back"
        aria-label={t("logic.canvas_back", "Back")}
        className="min-h-12 min-w-12"
        onClick={onBack}
      >
        <ArrowLeft />
      </Button>
      {tools &&
        TABS.map(({ id, icon: Icon, label }) => (
          <button
            key={id}
            type="button"
            data-testid={`logic-topbar-${id}`}
            aria-pressed={tools.activePanel === id}
            onClick={() => tools.onToggle(id)}
            className={cn(
              "flex min-h-12 min-w-14 flex-col items-center justify-center gap-0.5 rounded-md px-2 focus-visible:-outline-offset-2",
              "text-[11px] font-semibold uppercase text-muted-foreground",
              tools.activePanel === id && "bg-accent text-accent-foreground",
            )}
          >
            <Icon aria-hidden="true" className="size-4" />
            {t(label)}
          </button>
        ))}
      <Button
        data-testid="logic-verify"
        className="ml-auto"
        disabled={!tools?.canVerify}
        onClick={tools?.onVerify}
      >
        <BadgeCheck aria-hidden="true" />
        {t("logic.verify", "Verificar")}
      </Button>
    </div>
  )
}
