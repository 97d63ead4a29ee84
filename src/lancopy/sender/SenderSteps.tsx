import type { ReactNode } from "react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  ProgressBar,
  percentOf,
  SecurityCode,
  Step,
  StepButtons,
  StepTitle,
  useDomainNames,
  Waiting,
} from "@/lancopy/display"
import type { SenderResult } from "./flow"
import { endTextKey, errorTextKey, skipTextKey, warningTextKey } from "./model/senderTexts"
import type { SenderController, SenderView } from "./senderController"
import type { SenderError, SkippedDomains } from "./senderError"

interface SenderStepsProps {
  view: Exclude<SenderView, { phase: "idle" }>
  controller: Pick<SenderController, "cancel" | "confirmCode" | "declineCode" | "reset">
}

/** What the phone shows from the scan to the result. */
export function SenderSteps({ view, controller }: SenderStepsProps) {
  const { t } = useTranslation()
  const waiting = (text: string) => (
    <Step key={view.phase}>
      <Waiting text={text} />
      <CancelButton onClick={controller.cancel} disabled={view.phase === "cancelling"} />
    </Step>
  )
  switch (view.phase) {
    case "scanning":
      return waiting(t("settings.lan_sync.scanning"))
    case "comparing":
      return <CompareCode view={view} controller={controller} />
    case "preparing":
      return waiting(t("settings.lan_sync.preparing"))
    case "sending":
      return <Sending {...view} onCancel={controller.cancel} />
    case "waiting":
      return waiting(t("settings.lan_sync.waiting"))
    case "cancelling":
      return waiting(t("settings.lan_sync.cancelling"))
    case "done":
      return <Done result={view.result} onClose={controller.reset} />
    case "failed":
      return (
        <Ended key="failed" role="alert" onRestart={controller.reset}>
          <StepTitle>{t("settings.lan_sync.failed_title")}</StepTitle>
          <ErrorText error={view.error} />
        </Ended>
      )
    case "cancelled":
      return (
        <Ended key="cancelled" role="status" onRestart={controller.reset}>
          <p>
            {t(
              view.whileWaiting
                ? "settings.lan_sync.cancelled_waiting"
                : "settings.lan_sync.cancelled",
            )}
          </p>
        </Ended>
      )
  }
}

function CancelButton({ onClick, disabled }: { onClick: () => void; disabled?: boolean }) {
  const { t } = useTranslation()
  return (
    <Button variant="outline" onClick={onClick} disabled={disabled}>
      {t("settings.lan_sync.cancel")}
    </Button>
  )
}

type CompareCodeProps = Omit<SenderStepsProps, "view"> & {
  view: Extract<SenderView, { phase: "comparing" }>
}

function CompareCode({ view, controller }: CompareCodeProps) {
  const { t } = useTranslation()
  const namesOf = useDomainNames()
  const { sas, desktopName, sending, skipped, confirmed } = view
  const left = Object.entries(skipped).map(
    ([domain, reason]) => `${namesOf([domain])} (${t(skipTextKey(reason))})`,
  )
  return (
    <Step>
      <StepTitle>{t("settings.lan_sync.comparing_title")}</StepTitle>
      <SecurityCode code={sas} testId="lan-sync-sas" />
      <p role="status">
        {t(confirmed ? "settings.lan_sync.comparing_waiting" : "settings.lan_sync.comparing_help", {
          name: desktopName,
        })}
      </p>
      <p className="text-muted-foreground">
        {t("settings.lan_sync.will_send", { domains: namesOf(sending) })}
      </p>
      {left.length > 0 && (
        <p className="text-muted-foreground">
          {t("settings.lan_sync.wont_send", { detail: left.join("; ") })}
        </p>
      )}
      <StepButtons>
        {!confirmed && (
          <>
            <Button onClick={controller.confirmCode}>{t("settings.lan_sync.code_same")}</Button>
            <Button variant="destructive" onClick={controller.declineCode}>
              {t("settings.lan_sync.code_different")}
            </Button>
          </>
        )}
        <CancelButton onClick={controller.cancel} />
      </StepButtons>
    </Step>
  )
}

function Sending({ sent, total, onCancel }: { sent: number; total: number; onCancel(): void }) {
  const { t } = useTranslation()
  return (
    <Step>
      <p role="status" className="tabular">
        {total > 0
          ? t("settings.lan_sync.sending", { sent, total })
          : t("settings.lan_sync.sending_prepare")}
      </p>
      <ProgressBar
        label={t("settings.lan_sync.progress_label")}
        percent={total > 0 ? percentOf(sent, total) : undefined}
      />
      <CancelButton onClick={onCancel} />
    </Step>
  )
}

function Done({ result, onClose }: { result: SenderResult; onClose(): void }) {
  const { t } = useTranslation()
  const domains = useDomainNames()(result.domains)
  const isApplying = result.outcome === "applying"
  return (
    <Step role="status">
      <StepTitle>
        {t(isApplying ? "settings.lan_sync.done_title" : "settings.lan_sync.unknown_title")}
      </StepTitle>
      <p>
        {isApplying
          ? t("settings.lan_sync.done_body", { domains })
          : t("settings.lan_sync.unknown_body")}
      </p>
      {result.warnings.map((warning, index) => (
        // biome-ignore lint/suspicious/noArrayIndexKey: warnings may repeat, and never change here
        <p key={index}>{t(warningTextKey(warning))}</p>
      ))}
      <Button onClick={onClose}>{t("settings.lan_sync.ok")}</Button>
    </Step>
  )
}

interface EndedProps {
  role: "status" | "alert"
  onRestart(): void
  children: ReactNode
}

function Ended({ role, onRestart, children }: EndedProps) {
  const { t } = useTranslation()
  return (
    <Step role={role}>
      {children}
      <Button onClick={onRestart}>{t("settings.lan_sync.retry")}</Button>
    </Step>
  )
}

function ErrorText({ error: { code, reason, skipped = {} } }: { error: SenderError }) {
  const { t } = useTranslation()
  const namesOf = useDomainNames()
  if (code === "NOTHING_TO_SEND" && Object.keys(skipped).length > 0) {
    return (
      <p>{t("settings.lan_sync.errors.nothing_to_send_detail", { detail: describe(skipped) })}</p>
    )
  }
  return <p>{t(errorTextKey(code), { reason: t(endTextKey(reason)) })}</p>

  function describe(domains: SkippedDomains): string {
    return Object.entries(domains)
      .map(([domain, why]) => `${namesOf([domain])}: ${t(skipTextKey(why))}`)
      .join("; ")
  }
}
