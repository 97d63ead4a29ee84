import type { DashboardWidgetProps } from "../model/definition"
import { useWidgetValue } from "./useWidgetValue"
import { Reading, WidgetCard } from "./WidgetCard"

export default function StatCardWidget({ definition }: DashboardWidgetProps) {
  const value = useWidgetValue(definition, definition.value)
  return (
    <WidgetCard definition={definition} fallbackTitle="stat">
      <div className="mt-4">
        <Reading text={value == null ? "—" : String(value)} unit={definition.unit} />
      </div>
    </WidgetCard>
  )
}
