import { ChevronDown } from "lucide-react"
import { Badge, Button, cn } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { TeamActions, TeamCopy } from "@/organizer/team/actions"
import { TEAM_FIELDS, teamPayloadTitle } from "./model/fields"
import { TeamFieldList } from "./TeamFieldList"
import type { TeamAction } from "./useTeamAction"

interface TeamCopyRowProps {
  copy: TeamCopy
  busy: boolean
  open: boolean
  onToggle: () => void
  run: (action: TeamAction) => unknown
  actions: TeamActions
}

export function TeamCopyRow(props: TeamCopyRowProps) {
  const { copy, open, onToggle } = props
  const { t } = useTranslation()
  return (
    <article
      data-testid={`team-copy-${copy.teamItemId}`}
      className="grid gap-3 rounded-2xl border bg-card px-4 py-3"
    >
      <button
        type="button"
        data-testid="team-copy-toggle"
        aria-expanded={open}
        onClick={onToggle}
        className="flex min-h-11 items-center gap-3 text-left"
      >
        <span className="grid min-w-0 flex-1 gap-0.5">
          <span className="text-label text-muted-foreground">
            {t(`organizer.team.kind_${copy.kind}`)}
          </span>
          <span className="font-medium wrap-anywhere">{teamPayloadTitle(copy.payload)}</span>
        </span>
        <ChevronDown
          aria-hidden
          className={cn("size-4 shrink-0 transition-transform", open && "rotate-180")}
        />
      </button>
      {copy.hasRemoteChanges && !copy.leaving && (
        <Badge data-testid="team-copy-remote">{t("organizer.team.remote_changes")}</Badge>
      )}
      {copy.leaving && <Badge variant="secondary">{t("organizer.team.status_pending")}</Badge>}
      {!copy.mine && (
        <Badge variant="secondary" data-testid="team-copy-readonly">
          {t("organizer.team.read_only")}
        </Badge>
      )}
      {open && (
        <TeamFieldList
          testId="team-copy-details"
          fields={TEAM_FIELDS[copy.kind]}
          payload={copy.payload}
        />
      )}
      {copy.mine && !copy.leaving && <CopyButtons {...props} />}
    </article>
  )
}

function CopyButtons({ copy, busy, run, actions }: TeamCopyRowProps) {
  const { t } = useTranslation()
  const button = (name: string, text: TextKey, action: (teamItemId: string) => Promise<void>) => (
    <Button
      variant="outline"
      data-testid={`team-copy-${name}`}
      disabled={busy}
      onClick={({ detail: pressesInARow }) => {
        // Another button has moved under the finger, and nobody meant that one.
        if (pressesInARow <= 1) void run(() => action(copy.teamItemId))
      }}
      className="h-auto py-1 whitespace-normal"
    >
      {t(text)}
    </Button>
  )
  return (
    <div className="flex flex-wrap gap-2">
      {copy.inConflict && (
        <Badge data-testid="team-copy-conflict">{t("organizer.team.status_conflict")}</Badge>
      )}
      {copy.hasRemoteChanges &&
        !copy.inConflict &&
        button("bring", "organizer.team.bring_changes", actions.bring)}
      {!copy.localId && button("adopt", "organizer.team.adopt", actions.adopt)}
      {button("remove", "organizer.team.remove_copy", actions.removeCopy)}
    </div>
  )
}
