import { X } from "lucide-react"
import { useRef } from "react"
import type { LogicCapability, LogicCatalogDevice, LogicCatalogEntity } from "@/automation/flows"
import type { PaletteItem } from "@/automation/functions"
import { isNativeRuntime, useFocusBack } from "@/core/platform"
import { type Read, ReadView } from "@/core/reads"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { DeviceTree } from "./DeviceTree"
import { FunctionsPanel } from "./FunctionsPanel"
import type { EditorPanel } from "./TopBar"

interface SidePanelProps {
  activePanel: EditorPanel | null
  capabilities: Read<LogicCapability[]>
  devices: Read<LogicCatalogDevice[]>
  onClose: () => void
  onAddFunction: (item: PaletteItem) => void
  onAddEntity: (device: LogicCatalogDevice, entity: LogicCatalogEntity) => void
}

export function SidePanel(props: SidePanelProps) {
  const { activePanel, capabilities, devices, onClose } = props
  const { t } = useTranslation()
  useFocusBack(activePanel !== null)
  // Keeps its content while it slides away.
  const last = useRef<EditorPanel>("devices")
  if (activePanel) last.current = activePanel
  const panel = last.current

  return (
    <aside
      data-testid="logic-side-panel"
      inert={!activePanel}
      className={cn(
        "absolute inset-y-0 left-0 z-10 flex flex-col border-r bg-card shadow-lg",
        "transition-[translate,visibility] duration-200 ease-calm motion-reduce:transition-none",
        isNativeRuntime() ? "w-[280px]" : "w-80 max-w-[85vw]",
        !activePanel && "invisible -translate-x-full",
      )}
    >
      <header className="flex h-12 shrink-0 items-center justify-between border-b pl-4">
        <h2 className="font-semibold">
          {t(panel === "devices" ? "logic.group_devices" : "logic.group_funciones")}
        </h2>
        <Button
          variant="ghost"
          size="icon"
          data-testid="logic-side-panel-close"
          aria-label={t("common.close")}
          onClick={onClose}
        >
          <X />
        </Button>
      </header>
      <div className="min-h-0 flex-1 overflow-y-auto overscroll-contain p-3">
        {panel === "devices" ? (
          <ReadView
            read={devices}
            empty={<p className="p-2 text-sm">{t("logic.devices_empty")}</p>}
          >
            {(list) => <DeviceTree devices={list} onAdd={props.onAddEntity} />}
          </ReadView>
        ) : (
          <ReadView
            read={capabilities}
            empty={<p className="p-2 text-sm">{t("logic.funciones_empty")}</p>}
          >
            {(list) => <FunctionsPanel capabilities={list} onAdd={props.onAddFunction} />}
          </ReadView>
        )}
      </div>
    </aside>
  )
}
