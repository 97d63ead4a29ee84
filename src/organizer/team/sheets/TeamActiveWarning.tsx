import { useTranslation } from "@/i18n"
import { isTeamActive, teamActions } from "@/organizer/team/actions"
import { useTeamOverview } from "./useTeamOverview"

interface TeamActiveWarningProps {
  action: "restore" | "retire"
}

/** Both forget what this device knows of the team, while the service keeps what was shared. */
export function TeamActiveWarning({ action }: TeamActiveWarningProps) {
  return teamActions.available() ? <Warning action={action} /> : null
}

function Warning({ action }: TeamActiveWarningProps) {
  const { t } = useTranslation()
  const overview = useTeamOverview()
  const isStopping = overview.state?.revokePending === true
  if (!isTeamActive(overview) && !isStopping) return null
  return (
    <p data-testid={`team-${action}-warning`} className="text-sm text-warn">
      {t(isStopping ? "organizer.team.orphan_notice" : `organizer.team.${action}_warning`)}
    </p>
  )
}
