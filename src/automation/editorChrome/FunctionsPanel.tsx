import type { LogicCapability } from "@/automation/flows"
import { PALETTE_GROUPS, type PaletteItem, paletteItems } from "@/automation/functions"
import { useTranslation } from "@/i18n"

interface FunctionsPanelProps {
  capabilities: readonly LogicCapability[]
  onAdd: (item: PaletteItem) => void
}

export function FunctionsPanel({ capabilities, onAdd }: FunctionsPanelProps) {
  const { t } = useTranslation()
  const items = paletteItems(capabilities)
  return (
    <div data-testid="logic-funciones-panel" className="space-y-5">
      {items.length === 0 && (
        <p className="p-2 text-sm">{t("logic.funciones_empty", "No hay funciones disponibles.")}</p>
      )}
      {PALETTE_GROUPS.map(({ id, title }) => {
        const offered = items.filter(({ group }) => group === id)
        if (offered.length === 0) return null
        return (
          <section key={id}>
            <h3 className="mb-2 text-label text-muted-foreground uppercase">
              {t(`logic.palette.${id}`, title)}
            </h3>
            <div className="grid grid-cols-[repeat(auto-fill,minmax(max(6.5rem,40%),1fr))] gap-2">
              {offered.map((item) => (
                <button
                  key={item.key}
                  type="button"
                  data-testid={`logic-fn-${item.key}`}
                  onClick={() => onAdd(item)}
                  className="min-h-11 rounded-lg border px-2 py-1.5 text-sm leading-tight hover:bg-accent"
                >
                  {item.name}
                </button>
              ))}
            </div>
          </section>
        )
      })}
    </div>
  )
}
