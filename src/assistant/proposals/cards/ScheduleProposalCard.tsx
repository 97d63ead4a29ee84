import { useEffect, useState } from "react"
import {
  cancelScheduledAction,
  confirmScheduledAction,
  isScheduledActionExpired,
  listScheduledActions,
  type ScheduledAction,
  type ScheduleProposal,
  useActionOutcome,
} from "@/assistant/proposals/schedule"
import { useServiceClock } from "@/core/clock"
import { useDeviceName } from "@/core/deviceApi"
import { useEntityTags } from "@/core/tags"
import { Button } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import { actionStatus, proposalView } from "./model/proposalView"
import { ProposalCardFrame } from "./ProposalCardFrame"

const FINAL_STATUS_KEYS = new Map<string, TextKey>([
  ["confirmed", "schedule_ai.final_confirmed"],
  ["executing", "schedule_ai.status_executing"],
  ["executed", "schedule_ai.final_executed"],
  ["cancelled", "schedule_ai.final_cancelled"],
  ["failed", "schedule_ai.final_failed"],
])

function minutesAndSeconds(ms: number): string {
  const seconds = Math.max(0, Math.floor(ms / 1000))
  return `${Math.floor(seconds / 60)}:${String(seconds % 60).padStart(2, "0")}`
}

export function ScheduleProposalCard({ proposal }: { proposal: ScheduleProposal }) {
  const { t } = useTranslation()
  const { data: entity } = useEntityTags("device", proposal.device_id ?? "")
  // The service's sentence about the action may be wrong.
  const deviceName = useDeviceName(proposal.device_id)
  const answer = useAnswer(proposal)
  const { status, errorKey } = answer
  useActionOutcome(status)
  return (
    <ProposalCardFrame
      testId={`schedule-proposal-${proposal.scheduled_action_id}`}
      view={proposalView(proposal.action_type, proposal.kind, proposal.payload)}
      statusText={actionStatus(t, status)}
      metaText={deviceName}
      previewText={proposal.preview_text}
      tags={entity?.tags}
      error={errorKey && status === "pending" ? t(errorKey) : null}
      footer={
        status === "pending" ? (
          <PendingFooter expiresAt={proposal.expires_at} answer={answer} />
        ) : (
          <p className="text-muted-foreground italic">
            {FINAL_STATUS_KEYS.has(status) ? t(FINAL_STATUS_KEYS.get(status)!) : status}
            {status === "failed" && answer.error_message && (
              <span className="block text-danger">{answer.error_message}</span>
            )}
          </p>
        )
      }
    />
  )
}

type Answer = ReturnType<typeof useAnswer>

type Outcome = Pick<ScheduledAction, "status" | "error_message">

function useAnswer({ scheduled_action_id: id, status, error_message }: ScheduleProposal) {
  const [outcome, setOutcome] = useState<Outcome>({ status, error_message })
  const [busy, setBusy] = useState(false)
  const [errorKey, setErrorKey] = useState<TextKey | null>(null)
  useEffect(() => setOutcome({ status, error_message }), [status, error_message])

  // The status stream may have reported something later meanwhile.
  const follow = (action: Outcome) =>
    setOutcome((known) => (known.status === "pending" ? action : known))

  async function send(answer: (id: string) => Promise<ScheduledAction>) {
    setBusy(true)
    setErrorKey(null)
    try {
      follow(await answer(id))
    } catch {
      // A lost answer doesn't tell whether the service acted.
      const action = await readAgain(id)
      if (action) follow(action)
      setErrorKey(action ? "schedule_ai.update_error" : "common.outdated")
    }
    setBusy(false)
  }
  return {
    ...outcome,
    /** Holds while the action is pending. */
    errorKey,
    busy,
    confirm: () => send(confirmScheduledAction),
    cancel: () => send(cancelScheduledAction),
  }
}

const readAgain = (id: string) =>
  listScheduledActions().then(
    (actions) => actions.find(({ scheduled_action_id }) => scheduled_action_id === id),
    () => undefined,
  )

function PendingFooter({ expiresAt, answer }: { expiresAt?: string | null; answer: Answer }) {
  const { t } = useTranslation()
  const now = useServiceClock(1000)
  const end = Date.parse(expiresAt ?? "")
  const expired = isScheduledActionExpired({ status: "pending", expires_at: expiresAt }, now)

  if (expired) {
    return (
      <p data-testid="proposal-expired" className="text-muted-foreground italic">
        {t("ai_chat.action_proposal_expired")}
      </p>
    )
  }
  const { busy } = answer
  return (
    <div className="flex flex-wrap items-center justify-end gap-2">
      {!Number.isNaN(end) && (
        <span
          data-testid="proposal-countdown"
          className="tabular mr-auto text-xs text-muted-foreground"
        >
          {t("ai_chat.expires_in", { time: minutesAndSeconds(end - now) })}
        </span>
      )}
      <Button variant="outline" disabled={busy} onClick={answer.cancel}>
        {t("ai_chat.cancel")}
      </Button>
      <Button disabled={busy} onClick={answer.confirm}>
        {t(busy ? "ai_chat.confirming" : "ai_chat.confirm")}
      </Button>
    </div>
  )
}
