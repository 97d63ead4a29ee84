import { useNavigate } from "react-router"
import type { LogicFlowSummary } from "@/automation/flows"
import { useFlowSummary } from "@/automation/logic"
import { useServiceClock } from "@/core/clock"
import { type Read, ReadView } from "@/core/reads"
import { useTranslation } from "@/i18n"

export function FlowList({ flows }: { flows: Read<LogicFlowSummary[]> }) {
  const { t } = useTranslation()
  const navigate = useNavigate()
  const now = useServiceClock(30_000)
  return (
    <ReadView
      read={flows}
      empty={
        <p data-testid="logic-flows-empty" className="text-sm text-muted-foreground">
          {t("logic.no_flows", "Sin flujos guardados aún.")}
        </p>
      }
    >
      {(list) => (
        <ul data-testid="logic-flows-list" className="space-y-2">
          {list.map(({ id, name, enabled, active_to }) => (
            <li key={id}>
              <button
                type="button"
                data-testid={`logic-flow-${id}`}
                onClick={() => navigate(`/logic?id=${encodeURIComponent(id)}`)}
                className="flex min-h-12 w-full items-center gap-3 rounded-xl border bg-card px-4 py-2 text-left text-sm hover:bg-accent"
              >
                <span className="min-w-0 flex-1">
                  <span className="block truncate font-medium">{name}</span>
                  <FlowSummary id={id} />
                </span>
                <ActiveState active={enabled && (active_to === null || now < active_to)} />
              </button>
            </li>
          ))}
        </ul>
      )}
    </ReadView>
  )
}

function FlowSummary({ id }: { id: string }) {
  return <span className="break-words text-muted-foreground">{useFlowSummary(id)}</span>
}

export function ActiveState({ active }: { active: boolean }) {
  const { t } = useTranslation()
  return (
    <span className={active ? "text-leaf" : "text-muted-foreground"}>
      {active
        ? t("organizer.automation_active", "Activa")
        : t("organizer.automation_inactive", "Pausada")}
    </span>
  )
}
