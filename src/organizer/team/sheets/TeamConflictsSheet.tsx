import { useState } from "react"
import { useUnsaved } from "@/core/navigation"
import { Button, Panel } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { TeamActions, TeamOverview } from "@/organizer/team/actions"
import { TeamConflictRow } from "./TeamConflictRow"
import { useTeamAction } from "./useTeamAction"

interface TeamConflictsSheetProps {
  actions: TeamActions
  overview: TeamOverview
}

export function TeamConflictsSheet({ actions, overview: { conflicts } }: TeamConflictsSheetProps) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  const [merging, setMerging] = useState<string | null>(null)
  const [hasPicked, setPicked] = useState(false)
  const askToClose = useUnsaved(isOpen && merging !== null && hasPicked)
  const { isBusy, errorKey, run } = useTeamAction(
    "[organizer] resolver un conflicto de Team falló",
    "organizer.team.error_action",
  )

  const resolve: TeamActions["resolve"] = async (...answer) => {
    if (await run(() => actions.resolve(...answer))) setMerging(null)
  }

  function close() {
    setOpen(false)
    setPicked(false)
  }

  return (
    <>
      <Button variant="outline" data-testid="team-conflicts-open" onClick={() => setOpen(true)}>
        {t("organizer.team.conflicts_open", { n: conflicts.length })}
      </Button>
      <Panel
        open={isOpen}
        onOpenChange={(open) => !open && askToClose(close)}
        title={t("organizer.team.conflicts_title")}
        data-testid="team-conflicts-sheet"
      >
        <div className="grid gap-4">
          {errorKey && (
            <p role="alert" data-testid="team-conflicts-error" className="text-sm text-destructive">
              {t(errorKey)}
            </p>
          )}
          {conflicts.length === 0 && (
            <p data-testid="team-conflicts-empty" className="text-sm text-muted-foreground">
              {t("organizer.team.conflicts_empty")}
            </p>
          )}
          {conflicts.map((conflict) => (
            <TeamConflictRow
              key={conflict.conflictId}
              conflict={conflict}
              busy={isBusy}
              merging={merging === conflict.conflictId}
              setMerging={(on) => {
                setMerging(on ? conflict.conflictId : null)
                setPicked(false)
              }}
              onPicked={() => setPicked(true)}
              resolve={resolve}
            />
          ))}
        </div>
      </Panel>
    </>
  )
}
