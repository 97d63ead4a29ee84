import { CircleCheck, CircleX, Cloud, HardDrive, Save } from "lucide-react"
import { useEffect, useState } from "react"
import { EditorSheet } from "@/automation/editorSheet"
import type { ExecutionTarget, FlowCheck } from "@/automation/flows"
import type { SettingsSummary } from "@/automation/functions"
import { Button, cn, Spinner, SwitchLine } from "@/core/ui"
import { useTranslation, writtenDate } from "@/i18n"

const TARGETS = [
  { id: "cloud", icon: Cloud, label: "logic.target_cloud" },
  { id: "local", icon: HardDrive, label: "logic.target_local" },
] as const

interface VerifySheetProps {
  /** The verification that opened the sheet. */
  check: Promise<FlowCheck>
  summary: string
  nodes: readonly SettingsSummary[]
  /** The flow was opened from the service, which can't change what it has stored. */
  isReopened: boolean
  isPaused: boolean
  runsUntil: number | null
  /** The flow shall go on after `runsUntil`. */
  isEndless: boolean
  onEndless: (isEndless: boolean) => void
  target: ExecutionTarget
  onTarget: (target: ExecutionTarget) => void
  /** Rejects when nothing was saved. */
  onSave: () => Promise<void>
  onClose: () => void
}

export function VerifySheet(props: VerifySheetProps) {
  const { t } = useTranslation()
  const result = useCheckResult(props.check)
  const [isSaving, setSaving] = useState(false)
  const isValid = result?.valid === true

  async function save() {
    setSaving(true)
    await props.onSave().catch(() => setSaving(false))
  }

  return (
    <EditorSheet
      testId="logic-verify-modal"
      backdropTestId="logic-verify-backdrop"
      title={t("logic.verify_title", "Verificar automatización")}
      // Over its two choices and the button, the summary needs room in large text too.
      className="max-h-[min(100dvh,max(72dvh,28rem))] min-h-[42dvh]"
      onClose={() => !isSaving && props.onClose()}
      footer={
        <div className="space-y-4">
          {isValid && <TargetChoice target={props.target} onTarget={props.onTarget} />}
          <Button
            data-testid="logic-verify-save"
            className="w-full"
            disabled={!isValid || isSaving}
            onClick={save}
          >
            {isSaving ? <Spinner className="text-current" /> : <Save aria-hidden="true" />}
            {t("logic.save_to_timeline", "Guardar y volver a Automatización")}
          </Button>
        </div>
      }
    >
      {!result && (
        <p
          role="status"
          data-testid="logic-verify-loading"
          className="flex items-center gap-3 text-sm"
        >
          <Spinner />
          {t("logic.verifying", "Verificando el flujo…")}
        </p>
      )}
      {isValid && <ValidFlow {...props} />}
      {result && !isValid && (
        <>
          <p className="flex items-center gap-2 font-medium">
            <CircleX aria-hidden="true" className="size-5 shrink-0 text-danger" />
            {t("logic.verify_invalid", "El flujo no es válido:")}
          </p>
          <p
            role="alert"
            data-testid="logic-verify-errors"
            className="rounded-lg border border-danger/40 p-3 text-sm break-words"
          >
            {result.error || t("logic.verify_unknown")}
          </p>
        </>
      )}
    </EditorSheet>
  )
}

/** Nothing until the service has answered this very check. */
function useCheckResult(check: Promise<FlowCheck>): FlowCheck | null {
  const { t } = useTranslation()
  const [answer, setAnswer] = useState<{ to: typeof check; result: FlowCheck } | null>(null)
  const offline = t("logic.verify_failed", "No se pudo verificar (sin conexión).")
  useEffect(() => {
    let isAwaited = true
    const tell = (result: FlowCheck) => isAwaited && setAnswer({ to: check, result })
    check.then(tell, () => tell({ valid: false, error: offline }))
    return () => {
      isAwaited = false
    }
  }, [check, offline])
  return answer?.to === check ? answer.result : null
}

function ValidFlow(props: VerifySheetProps) {
  const { summary, nodes, isReopened, isPaused, runsUntil, isEndless, onEndless } = props
  const { t } = useTranslation()
  const until =
    runsUntil !== null &&
    !isEndless &&
    writtenDate(runsUntil, { dateStyle: "medium", timeStyle: "short" })
  const running = until ? t("logic.runs_until", { time: until }) : t("logic.runs_always")
  return (
    <>
      <p data-testid="logic-verify-valid" className="flex items-center gap-2 font-medium">
        <CircleCheck aria-hidden="true" className="size-5 shrink-0 text-leaf" />
        {t("logic.verify_ok", "Flujo válido. Listo para guardar.")}
      </p>
      <section
        data-testid="logic-verify-summary"
        className="space-y-3 rounded-lg border p-3 text-sm break-words"
      >
        <h3 className="text-label text-muted-foreground">{t("logic.what_it_does")}</h3>
        <p>{summary}</p>
        {nodes.map((node) => (
          <NodeSummary key={node.id} {...node} />
        ))}
      </section>
      {isReopened && <p className="text-sm text-muted-foreground">{t("logic.saves_beside")}</p>}
      <p className="text-sm text-muted-foreground">
        {isPaused ? t("organizer.automation_inactive", "Pausada") : running}
      </p>
      {runsUntil !== null && !isPaused && (
        <SwitchLine
          label={t("logic.run_without_end")}
          testId="logic-endless"
          checked={isEndless}
          onChange={onEndless}
        />
      )}
    </>
  )
}

function NodeSummary({ name, values, silent }: SettingsSummary) {
  const { t } = useTranslation()
  if (values.length === 0 && silent.length === 0) return null
  return (
    <div>
      <h4 className="font-medium">{name}</h4>
      {silent.length > 0 && (
        <p className="text-warn">
          {t("logic.summary.not_connected", "Sin conectar: {{inputs}}", {
            inputs: silent.join(", "),
          })}
        </p>
      )}
      <dl className="gap-x-6 sm:grid sm:grid-cols-2">
        {values.map(({ label, value }) => (
          <div key={label} className="flex min-w-0 flex-wrap justify-between gap-x-4">
            <dt className="text-muted-foreground">{label}</dt>
            <dd className="tabular ml-auto min-w-0 wrap-anywhere">{value}</dd>
          </div>
        ))}
      </dl>
    </div>
  )
}

function TargetChoice({ target, onTarget }: Pick<VerifySheetProps, "target" | "onTarget">) {
  const { t } = useTranslation()
  return (
    <fieldset data-testid="logic-exec-target">
      <legend className="mb-2 text-label text-muted-foreground">
        {t("logic.run_where", "Dónde corre")}
      </legend>
      <div className="grid grid-cols-2 gap-2">
        {TARGETS.map(({ id, icon: Icon, label }) => (
          <button
            key={id}
            type="button"
            data-testid={`logic-target-${id}`}
            aria-pressed={target === id}
            onClick={() => onTarget(id)}
            className={cn(
              "flex min-h-12 items-center gap-[8px] rounded-lg border px-[12px] text-left text-sm wrap-anywhere",
              target === id && "border-primary bg-accent text-accent-foreground",
            )}
          >
            <Icon aria-hidden="true" className="size-4 shrink-0" />
            {t(label)}
          </button>
        ))}
      </div>
    </fieldset>
  )
}
