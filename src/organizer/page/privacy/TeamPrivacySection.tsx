import { useEffect, useState } from "react"
import { Button, ConfirmDialog } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import {
  isTeamActive,
  type TeamActions,
  type TeamActivation,
  type TeamOverview,
  teamActions,
} from "@/organizer/team/actions"
import {
  TeamConflictsSheet,
  TeamConsentDialog,
  TeamCopiesSheet,
  useTeamAction,
  useTeamOverviewRead,
} from "@/organizer/team/sheets"
import type { TeamServerStatus } from "@/organizer/team/sync"
import { PrivacyLine, PrivacySection } from "./PrivacySection"

const NOTICE_VERSION = "1"
const UNAVAILABLE = "organizer.team.error_unavailable"

const activationError = (result: TeamActivation): TextKey | null =>
  result === "ok" || result === "already_active"
    ? null
    : result === "closed"
      ? UNAVAILABLE
      : `organizer.team.error_${result}`

interface TeamPrivacySectionProps {
  actions?: TeamActions
}

export function TeamPrivacySection({ actions = teamActions }: TeamPrivacySectionProps) {
  return actions.available() ? <ReadTeam actions={actions} /> : null
}

/** An organizer that can't be read may share something all the same. */
function ReadTeam({ actions }: { actions: TeamActions }) {
  const { t } = useTranslation()
  const { data: overview, known, error } = useTeamOverviewRead()
  if (known) return <TeamSharing actions={actions} overview={overview} />
  if (!error) return null
  return (
    <PrivacySection testId="privacy-team" title={t("organizer.team.title")}>
      <PrivacyLine alert testId="privacy-team-unread">
        {t("organizer.read_error")}
      </PrivacyLine>
    </PrivacySection>
  )
}

interface TeamSharingProps {
  actions: TeamActions
  overview: TeamOverview
}

function TeamSharing({ actions, overview }: TeamSharingProps) {
  const { t } = useTranslation()
  const isActive = isTeamActive(overview)
  const isPending = overview.state?.revokePending === true
  const [server, setServer] = useServerStatus(actions, `${isActive} ${isPending}`)
  const stopReason = overview.state?.stopReason ?? null
  const hasEnded = !isActive && stopReason !== null && stopReason !== "user"
  const isOrphan = !isActive && !isPending && server?.active === true && server.isPresent
  const { isBusy, errorKey, run, clearError } = useTeamAction(
    "[organizer] acción de Team fallida",
    UNAVAILABLE,
  )
  const [isAsking, setAsking] = useState(false)
  const canEnable = !isActive && !isPending && (isOrphan || server?.tenantEnabled === true)
  if (!isActive && !isPending && !hasEnded && !canEnable) return null

  async function accept() {
    if (await run(async () => activationError(await actions.activate(NOTICE_VERSION)))) {
      setAsking(false)
    }
  }
  async function revokeOnServer() {
    if (await run(async () => ((await actions.revokeOnServer()) ? null : UNAVAILABLE))) {
      setServer(null)
    }
  }

  return (
    <PrivacySection testId="privacy-team" title={t("organizer.team.title")}>
      <p data-testid="privacy-team-intro" className="text-sm text-muted-foreground">
        {t("organizer.team.intro")}
      </p>
      {hasEnded && (
        <PrivacyLine testId="privacy-team-ended">{t("organizer.team.ended_notice")}</PrivacyLine>
      )}
      {isPending && (
        <>
          <PrivacyLine testId="privacy-team-pending">
            {t("organizer.team.revoke_pending_notice")}
          </PrivacyLine>
          <Button
            variant="outline"
            data-testid="privacy-team-retry"
            disabled={isBusy}
            onClick={() =>
              void run(async () => {
                await actions.retryRevoke()
              })
            }
          >
            {t("organizer.team.retry_revoke")}
          </Button>
        </>
      )}
      {isOrphan && (
        <>
          <PrivacyLine testId="privacy-team-orphan">
            {t("organizer.team.orphan_notice")}
          </PrivacyLine>
          <Button
            variant="outline"
            data-testid="privacy-team-revoke-server"
            disabled={isBusy}
            onClick={() => void revokeOnServer()}
          >
            {t("organizer.team.revoke_server")}
          </Button>
        </>
      )}
      {canEnable && (
        <Button
          data-testid="privacy-team-enable"
          disabled={isBusy}
          onClick={() => {
            clearError()
            setAsking(true)
          }}
        >
          {t("organizer.team.enable")}
        </Button>
      )}
      {isActive && <ActiveTeam actions={actions} overview={overview} busy={isBusy} />}
      {errorKey && !isAsking && (
        <PrivacyLine alert testId="privacy-team-error">
          {t(errorKey)}
        </PrivacyLine>
      )}
      <TeamConsentDialog
        open={isAsking}
        noticeVersion={NOTICE_VERSION}
        busy={isBusy}
        errorKey={errorKey}
        onAccept={() => void accept()}
        onCancel={() => setAsking(false)}
      />
    </PrivacySection>
  )
}

interface ActiveTeamProps extends TeamSharingProps {
  busy: boolean
}

function ActiveTeam({ actions, overview, busy }: ActiveTeamProps) {
  const { t } = useTranslation()
  const [isStopping, setStopping] = useState(false)
  const { pendingOps, conflicts } = overview
  return (
    <>
      <p data-testid="privacy-team-status" className="text-sm">
        {t("organizer.team.active_summary", { pending: pendingOps, conflicts: conflicts.length })}
      </p>
      <div className="flex flex-wrap gap-2">
        <TeamCopiesSheet actions={actions} overview={overview} />
        <TeamConflictsSheet actions={actions} overview={overview} />
      </div>
      <Button
        variant="outline"
        data-testid="privacy-team-disable"
        disabled={busy}
        onClick={() => setStopping(true)}
      >
        {t("organizer.team.disable")}
      </Button>
      <ConfirmDialog
        destructive
        data-testid="team-disable-dialog"
        open={isStopping}
        onOpenChange={setStopping}
        title={t("organizer.team.disable_title")}
        description={t("organizer.team.disable_text")}
        confirmLabel={
          <span data-testid="team-disable-confirm">{t("organizer.team.disable_confirm")}</span>
        }
        cancelLabel={t("organizer.local.cancel")}
        failureText={t(UNAVAILABLE)}
        onConfirm={actions.disable}
      />
    </>
  )
}

/**
 * Asked again whenever `situation` changes; null while nobody knows. Until `isPresent`, the answer
 * tells of the consent before that change.
 */
function useServerStatus(actions: TeamActions, situation: string) {
  const [status, setStatus] = useState<(TeamServerStatus & { situation: string }) | null>(null)
  useEffect(() => {
    let isOvertaken = false
    actions.serverStatus().then(
      (answer) => {
        if (isOvertaken) return
        setStatus(answer && answer !== "unauthorized" ? { ...answer, situation } : null)
      },
      () => undefined,
    )
    return () => {
      isOvertaken = true
    }
  }, [actions, situation])
  const server = status && { ...status, isPresent: status.situation === situation }
  return [server, setStatus] as const
}
