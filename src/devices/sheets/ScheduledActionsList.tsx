import { useQuery, useQueryClient } from "@tanstack/react-query"
import {
  actionStatus,
  keptActionView,
  ProposalChips,
  proposalLabel,
} from "@/assistant/proposals/cards"
import {
  cancelScheduledAction,
  confirmScheduledAction,
  isScheduledActionExpired,
  type ScheduledAction,
  useActionOutcome,
} from "@/assistant/proposals/schedule"
import { type FeatureFlags, features } from "@/core/config"
import { useDeviceName } from "@/core/deviceApi"
import { readOf, useSendOnce } from "@/core/reads"
import { Button, cn, Notice } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { useFreshnessClock } from "@/live/views"
import { ScheduledActionStatusIcon, scheduledActionTint } from "./ScheduledActionStatusIcon"
import { scheduledActionQueries } from "./scheduledActionQueries"

interface ScheduledActionsListProps {
  query: typeof scheduledActionQueries.ofTenant
  /** Beginnings of the element ids: of the list, of an item and of an item's parts. */
  testIds: { list: string; item: string; part: string }
  flags?: FeatureFlags
}

const DEVICE_IDS = { list: "schedule-tab", item: "schedule-item", part: "schedule-item" }

export function DeviceScheduledActionsList({ deviceId }: { deviceId: string }) {
  return (
    <ScheduledActionsList query={scheduledActionQueries.ofDevice(deviceId)} testIds={DEVICE_IDS} />
  )
}

interface Answer {
  id: string
  send: (id: string) => Promise<ScheduledAction>
}

export function ScheduledActionsList({
  query,
  testIds,
  flags = features,
}: ScheduledActionsListProps) {
  const { t } = useTranslation()
  const queryClient = useQueryClient()
  const actions = readOf(useQuery(query))
  const answer = useSendOnce({
    mutationFn: ({ id, send }: Answer) => send(id),
    onSettled: () => queryClient.invalidateQueries({ queryKey: scheduledActionQueries.all }),
  })

  if (actions.kind === "failed") {
    return (
      <div data-testid={`${testIds.list}-error`}>
        <Notice role="alert" action={{ label: t("common.try_again"), run: actions.retry }}>
          {t("schedule_ai.load_error")}
        </Notice>
      </div>
    )
  }
  if (actions.kind === "unknown") {
    return (
      <p data-testid={`${testIds.list}-loading`} className="text-sm text-muted-foreground">
        {t("ai_chat.loading")}
      </p>
    )
  }
  if (actions.kind === "none") {
    return (
      <p data-testid={`${testIds.list}-empty`} className="text-sm text-muted-foreground">
        {t("schedule_ai.empty")}
      </p>
    )
  }
  const isUnanswered = actions.data.some(
    ({ scheduled_action_id: id, status }) => id === answer.variables?.id && status === "pending",
  )
  return (
    <ul data-testid={`${testIds.list}-list`} className="space-y-3">
      {actions.outdated && (
        <li>
          <Notice action={{ label: t("common.try_again"), run: actions.retry }}>
            {t("common.outdated")}
          </Notice>
        </li>
      )}
      {/* A lost answer doesn't tell whether the service acted; the list does, once it is read. */}
      {answer.isError && isUnanswered && !actions.outdated && (
        <li role="alert" data-testid={`${testIds.list}-act-error`} className="text-sm text-danger">
          {t("schedule_ai.update_error")}
        </li>
      )}
      {actions.data.map((action) => (
        <ScheduledActionItem
          key={action.scheduled_action_id}
          action={action}
          testIds={testIds}
          busy={answer.isPending && answer.variables.id === action.scheduled_action_id}
          canConfirm={flags.aiChat}
          onAnswer={(send) => answer.mutate({ id: action.scheduled_action_id, send })}
        />
      ))}
    </ul>
  )
}

interface ScheduledActionItemProps {
  action: ScheduledAction
  testIds: ScheduledActionsListProps["testIds"]
  busy: boolean
  canConfirm: boolean
  onAnswer: (send: Answer["send"]) => void
}

function ScheduledActionItem({
  action,
  testIds,
  busy,
  canConfirm,
  onAnswer,
}: ScheduledActionItemProps) {
  const { t } = useTranslation()
  const { scheduled_action_id: id, status } = action
  useActionOutcome(status)
  const expired = isScheduledActionExpired(action, useFreshnessClock())
  const view = keptActionView(action.action_type, action.payload)
  // The service's sentence about the action may be wrong.
  const deviceName = useDeviceName(action.device_id)
  return (
    <li data-testid={`${testIds.item}-${id}`} className="space-y-2 rounded-xl border bg-card p-4">
      <div className="flex flex-wrap items-center gap-x-2 text-sm">
        <ScheduledActionStatusIcon status={status} />
        <span className="flex-1 basis-20 font-medium break-words">{proposalLabel(t, view)}</span>
        <span className={cn("shrink-0 first-letter:uppercase", scheduledActionTint(status))}>
          {actionStatus(t, status)}
        </span>
      </div>
      {deviceName && <p className="text-xs break-words text-muted-foreground">{deviceName}</p>}
      <ProposalChips chips={view.chips} />
      <p className="text-sm break-words whitespace-pre-line">{action.preview_text}</p>
      {expired && (
        <p
          data-testid={`${testIds.part}-expired-${id}`}
          className="text-sm text-muted-foreground italic"
        >
          {t("schedule_ai.expired")}
        </p>
      )}
      {status === "pending" && !expired && (
        <div className="flex flex-wrap justify-end gap-2">
          <Button
            variant="outline"
            data-testid={`${testIds.part}-cancel-${id}`}
            disabled={busy}
            onClick={() => onAnswer(cancelScheduledAction)}
          >
            {t("ai_chat.cancel")}
          </Button>
          {canConfirm && (
            <Button
              data-testid={`${testIds.part}-confirm-${id}`}
              disabled={busy}
              onClick={() => onAnswer(confirmScheduledAction)}
            >
              {busy ? t("ai_chat.confirming") : t("ai_chat.confirm")}
            </Button>
          )}
        </div>
      )}
    </li>
  )
}
