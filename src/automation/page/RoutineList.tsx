import { type Read, ReadView } from "@/core/reads"
import { getTagCategory, parseAutomationConfig, TagBadge, type TagRecord } from "@/core/tags"
import { useTranslation } from "@/i18n"
import { ActiveState } from "./FlowList"

interface RoutineListProps {
  routines: Read<TagRecord[]>
  onOpen: (routine: TagRecord) => void
}

export function RoutineList({ routines, onOpen }: RoutineListProps) {
  const { t } = useTranslation()
  const color = getTagCategory("automation")?.color
  return (
    <ReadView
      read={routines}
      failure={t("tags.error")}
      empty={
        <p data-testid="automations-empty" className="text-sm text-muted-foreground">
          {t("organizer.no_automations", "Sin automatizaciones aún.")}
        </p>
      }
    >
      {(list) => (
        <ul
          aria-label={t("organizer.automations_list_label", "Lista de automatizaciones")}
          className="space-y-2"
        >
          {list.map((routine) => {
            const { active, criteria } = parseAutomationConfig(routine.automation_config)
            return (
              <li key={routine.tag_id}>
                <button
                  type="button"
                  data-testid="automation-master-card"
                  data-tag-id={routine.tag_id}
                  onClick={() => onOpen(routine)}
                  className="flex min-h-12 w-full items-center gap-3 rounded-xl border bg-card px-4 py-2 text-left text-sm hover:bg-accent"
                >
                  <span className="flex min-w-0 flex-1 flex-col items-start gap-1.5">
                    <TagBadge size="sm" tag={{ ...routine, color: routine.color ?? color }} />
                    {criteria && (
                      <span
                        data-testid="automation-criteria-summary"
                        className="max-w-full truncate text-muted-foreground"
                      >
                        {criteria}
                      </span>
                    )}
                  </span>
                  <ActiveState active={active} />
                </button>
              </li>
            )
          })}
        </ul>
      )}
    </ReadView>
  )
}
