import { useState } from "react"
import { Button, Label, Panel } from "@/core/ui"
import { FilterSelect } from "@/history/filters"
import { useTranslation } from "@/i18n"
import { type ActivityFilters, NO_FILTERS } from "./model/filters"
import type { FilterChoice } from "./useFilterChoices"

interface ActivityFilterSheetProps {
  choices: readonly FilterChoice[]
  filters: ActivityFilters
  onChange: (filters: ActivityFilters) => void
  onClose: () => void
}

/** Mounted while it is open: each time it starts from the filters that hold. */
export function ActivityFilterSheet(props: ActivityFilterSheetProps) {
  const { choices, filters, onChange, onClose } = props
  const { t } = useTranslation()
  const [draft, setDraft] = useState(filters)
  const apply = (next: ActivityFilters) => {
    onChange(next)
    onClose()
  }
  return (
    <Panel
      open
      onOpenChange={(open) => open || onClose()}
      title={t("activity.filters.title", "Filtrar actividad")}
      description={t("activity.subtitle")}
      footer={
        <>
          <Button variant="outline" onClick={() => apply(NO_FILTERS)}>
            {t("activity.filters.clear", "Limpiar")}
          </Button>
          <Button onClick={() => apply(draft)}>
            {t("activity.filters.apply", "Ver actividad")}
          </Button>
        </>
      }
    >
      <div className="flex flex-col gap-4">
        {choices.map(({ member, label, all, options }) => (
          <div key={member} className="flex flex-col gap-1.5">
            <Label htmlFor={`activity-${member}`}>{label}</Label>
            <FilterSelect
              id={`activity-${member}`}
              value={draft[member]}
              onChange={(value) => setDraft({ ...draft, [member]: value })}
              all={all}
              options={options}
            />
          </div>
        ))}
      </div>
    </Panel>
  )
}
