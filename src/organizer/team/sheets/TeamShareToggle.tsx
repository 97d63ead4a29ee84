import { UserRoundCheck, UsersRound } from "lucide-react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerItemRef } from "@/organizer/data/records"
import {
  isTeamActive,
  type TeamActions,
  teamActions,
  teamItemStatus,
} from "@/organizer/team/actions"
import { useTeamAction } from "./useTeamAction"
import { useTeamOverview } from "./useTeamOverview"

interface TeamShareToggleProps {
  target: OrganizerItemRef
  actions?: TeamActions
}

/** Shares one item with the team; there only while sharing is on. */
export function TeamShareToggle({ target, actions = teamActions }: TeamShareToggleProps) {
  return actions.available() ? <Toggle target={target} actions={actions} /> : null
}

function Toggle({ target, actions }: Required<TeamShareToggleProps>) {
  const { t } = useTranslation()
  const overview = useTeamOverview()
  const { isBusy, errorKey, run } = useTeamAction(
    "[organizer] compartir con Team falló",
    "organizer.team.error_share",
  )
  if (!isTeamActive(overview)) return null
  const status = teamItemStatus(overview, target)
  const isShared = status !== "not_shared"
  const label = t(isShared ? "organizer.team.unshare" : "organizer.team.share")
  const change = isShared ? actions.unshare : actions.share
  return (
    <div data-testid="team-share" className="flex min-w-0 items-center">
      {isShared && (
        <span
          data-testid="team-share-status"
          // Narrow: the line of buttons must not break each time something is sent.
          className="max-w-20 text-right text-xs leading-tight text-muted-foreground"
        >
          {t(`organizer.team.status_${status}`)}
        </span>
      )}
      {errorKey && (
        <span role="alert" data-testid="team-share-error" className="text-xs text-destructive">
          {t(errorKey)}
        </span>
      )}
      <Button
        variant="ghost"
        size="icon"
        data-testid="team-share-toggle"
        aria-label={label}
        title={label}
        // Disabled, it could lose the focus to what lies behind it.
        aria-disabled={isBusy}
        onClick={({ detail: pressesInARow }) => {
          // The second of two quick presses would take the first one back.
          if (!isBusy && pressesInARow <= 1) void run(() => change(target))
        }}
      >
        {isShared ? (
          <UserRoundCheck aria-hidden className="text-leaf" />
        ) : (
          <UsersRound aria-hidden />
        )}
      </Button>
    </div>
  )
}
