import { Button, Spinner } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { TeamActions, TeamConflictView } from "@/organizer/team/actions"
import { differingTeamFields, teamPayloadTitle } from "./model/fields"
import { TeamFieldList } from "./TeamFieldList"
import { TeamMergeEditor } from "./TeamMergeEditor"

interface TeamConflictRowProps {
  conflict: TeamConflictView
  busy: boolean
  merging: boolean
  setMerging: (merging: boolean) => void
  onPicked: () => void
  resolve: TeamActions["resolve"]
}

export function TeamConflictRow(props: TeamConflictRowProps) {
  const { conflict, merging, busy, setMerging, resolve } = props
  const { conflictId, kind, server, incoming, isFromHere, state } = conflict
  const { t } = useTranslation()
  const fields = kind ? differingTeamFields(kind, server, incoming) : []
  return (
    <article
      data-testid={`team-conflict-${conflictId}`}
      className="grid gap-3 rounded-2xl border bg-card p-4"
    >
      <h3 className="font-medium wrap-anywhere">{teamPayloadTitle(incoming ?? server)}</h3>
      <div className="grid grid-cols-2 gap-4">
        <div data-testid="team-conflict-mine" className="grid content-start gap-2">
          <h4 className="text-label">
            {t(
              isFromHere
                ? "organizer.team.conflict_this_device"
                : "organizer.team.conflict_other_version",
            )}
          </h4>
          <TeamFieldList fields={fields} payload={incoming} />
        </div>
        <div data-testid="team-conflict-team" className="grid content-start gap-2">
          <h4 className="text-label">{t("organizer.team.conflict_team")}</h4>
          <TeamFieldList fields={fields} payload={server} />
        </div>
      </div>
      {state === "resolving" ? (
        <p data-testid="team-conflict-resolving" className="flex items-center gap-2 text-sm">
          <Spinner />
          {t("organizer.team.resolving")}
        </p>
      ) : merging && kind ? (
        <TeamMergeEditor
          kind={kind}
          server={server}
          incoming={incoming}
          isFromHere={isFromHere}
          busy={busy}
          onPicked={props.onPicked}
          onSave={(merged) => void resolve(conflict, "merged", merged)}
          onCancel={() => setMerging(false)}
        />
      ) : (
        <ConflictButtons {...props} />
      )}
    </article>
  )
}

function ConflictButtons({ conflict, busy, setMerging, resolve }: TeamConflictRowProps) {
  const { t } = useTranslation()
  const button = (name: string, text: TextKey, onClick: () => void, disabled = busy) => (
    <Button
      variant="outline"
      data-testid={`team-conflict-${name}`}
      disabled={disabled}
      onClick={onClick}
    >
      {t(text)}
    </Button>
  )
  return (
    <div className="flex flex-wrap gap-2">
      {button("use-team", "organizer.team.use_team", () => void resolve(conflict, "server"))}
      {button(
        "use-mine",
        conflict.isFromHere ? "organizer.team.use_mine" : "organizer.team.use_other",
        () => void resolve(conflict, "incoming"),
      )}
      {button("merge", "organizer.team.merge", () => setMerging(true), busy || !conflict.kind)}
    </div>
  )
}
