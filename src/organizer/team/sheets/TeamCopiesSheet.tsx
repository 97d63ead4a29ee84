import { useState } from "react"
import { Button, Panel } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { TeamActions, TeamCopy, TeamOverview } from "@/organizer/team/actions"
import { TeamCopyRow } from "./TeamCopyRow"
import { useTeamAction } from "./useTeamAction"

interface TeamCopiesSheetProps {
  actions: TeamActions
  overview: TeamOverview
}

export function TeamCopiesSheet({ actions, overview: { copies } }: TeamCopiesSheetProps) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  const [expanded, setExpanded] = useState<string | null>(null)
  const { isBusy, errorKey, run } = useTeamAction(
    "[organizer] acción sobre una copia de Team falló",
    "organizer.team.error_action",
  )

  const list = (owner: "mine" | "others", listed: TeamCopy[]) =>
    listed.length > 0 && (
      <section data-testid={`team-copies-${owner}`} className="grid gap-2">
        <h3 className="text-label text-muted-foreground">{t(`organizer.team.copies_${owner}`)}</h3>
        {listed.map((copy) => (
          <TeamCopyRow
            key={copy.teamItemId}
            copy={copy}
            busy={isBusy}
            open={expanded === copy.teamItemId}
            onToggle={() => setExpanded(expanded === copy.teamItemId ? null : copy.teamItemId)}
            run={run}
            actions={actions}
          />
        ))}
      </section>
    )

  return (
    <>
      <Button variant="outline" data-testid="team-copies-open" onClick={() => setOpen(true)}>
        {t("organizer.team.copies_open", { n: copies.length })}
      </Button>
      <Panel
        open={isOpen}
        onOpenChange={setOpen}
        title={t("organizer.team.copies_title")}
        data-testid="team-copies-sheet"
      >
        <div className="grid gap-5">
          {errorKey && (
            <p role="alert" data-testid="team-copies-error" className="text-sm text-destructive">
              {t(errorKey)}
            </p>
          )}
          {copies.length === 0 && (
            <p data-testid="team-copies-empty" className="text-sm text-muted-foreground">
              {t("organizer.team.copies_empty")}
            </p>
          )}
          {list(
            "mine",
            copies.filter(({ mine }) => mine),
          )}
          {list(
            "others",
            copies.filter(({ mine }) => !mine),
          )}
        </div>
      </Panel>
    </>
  )
}
