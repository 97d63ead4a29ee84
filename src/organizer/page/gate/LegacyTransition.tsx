import { Sprout } from "lucide-react"
import { Button, keyboardScroll, Spinner, useHeadingFocus } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LegacyImportRecords, LegacyOrganizerSource } from "@/organizer/data/legacy"
import { writtenCounts } from "./model/writtenCounts"
import { OrganizerDisclosureText } from "./OrganizerDisclosureText"
import { useLegacyTransition } from "./useLegacyTransition"

export function LegacyTransition({ source }: { source?: LegacyOrganizerSource }) {
  const { t } = useTranslation()
  const { ready, step, load, confirm, startEmpty, finish, back } = useLegacyTransition(source)
  const isBusy = !ready || step.kind === "loading" || step.kind === "saving"
  return (
    <div
      ref={keyboardScroll}
      data-testid="organizer-legacy-transition"
      className="h-full overflow-y-auto"
    >
      <div className="mx-auto grid min-h-full max-w-md content-center p-3">
        <div className="grid gap-5 rounded-2xl border bg-card px-5 py-6">
          <header className="grid gap-4">
            <span className="flex size-14 items-center justify-center rounded-full bg-accent text-accent-foreground">
              <Sprout aria-hidden className="size-7" />
            </span>
            <h2 className="text-title font-semibold text-balance">
              {t("organizer.local.transition_title")}
            </h2>
          </header>
          <OrganizerDisclosureText messages={["m1", "m2", "m3", "m4"]} />
          <p data-testid="legacy-eligibility" className="text-sm text-muted-foreground">
            {t("organizer.local.eligibility")}
          </p>
          {step.kind === "preview" && (
            <section data-testid="legacy-preview" className="grid gap-3">
              <LegacyRecords records={step.records} />
              {step.withoutAreas && (
                <p role="alert" data-testid="legacy-areas-missing" className="text-sm text-warn">
                  {t("organizer.local.areas_missing")}
                </p>
              )}
              <Button data-testid="legacy-confirm" onClick={() => void confirm()}>
                {t(
                  step.withoutAreas
                    ? "organizer.local.areas_missing_continue"
                    : "organizer.local.copy_now",
                )}
              </Button>
              <Button variant="outline" onClick={back}>
                {t("organizer.local.back")}
              </Button>
            </section>
          )}
          {step.kind === "done" && (
            <section data-testid="legacy-done" role="status" className="grid gap-3">
              <StepText>
                {t("organizer.local.copied", writtenCounts(t, step.report.imported))}
              </StepText>
              <Button data-testid="legacy-finish" onClick={finish}>
                {t("organizer.local.open_organizer")}
              </Button>
            </section>
          )}
          {step.kind === "error" && (
            <p role="alert" data-testid="legacy-error" className="text-sm text-destructive">
              {t(`organizer.local.error_${step.reason}`)}
            </p>
          )}
          {(isBusy || step.kind === "intro" || step.kind === "error") && (
            <div className="grid gap-3">
              <Button data-testid="legacy-copy" disabled={isBusy} onClick={() => void load()}>
                {isBusy && <Spinner className="text-current" />}
                {t(step.kind === "loading" ? "organizer.local.loading" : "organizer.local.copy")}
              </Button>
              <Button
                variant="outline"
                data-testid="legacy-empty"
                disabled={isBusy}
                onClick={() => void startEmpty()}
              >
                {t("organizer.local.start_empty")}
              </Button>
              <p className="text-center text-xs text-muted-foreground">
                {t("organizer.local.start_empty_hint")}
              </p>
            </div>
          )}
        </div>
      </div>
    </div>
  )
}

/** The button that led here is gone: a keyboard and a screen reader go on from this line. */
function StepText({ children }: { children: string }) {
  return (
    <p {...useHeadingFocus<HTMLParagraphElement>()} className="outline-none">
      {children}
    </p>
  )
}

function LegacyRecords({ records: { tasks, notes } }: { records: LegacyImportRecords }) {
  const { t } = useTranslation()
  if (tasks.length + notes.length === 0)
    return <StepText>{t("organizer.local.preview_empty")}</StepText>
  const items = [
    ...tasks.map(({ sourceId, name }) => ({ sourceId, text: name })),
    ...notes.map(({ sourceId, title, content }) => ({ sourceId, text: title || content })),
  ]
  return (
    <>
      <StepText>
        {t(
          "organizer.local.preview_counts",
          writtenCounts(t, { tasks: tasks.length, notes: notes.length }),
        )}
      </StepText>
      <ul ref={keyboardScroll} className="max-h-56 divide-y overflow-y-auto rounded-lg border px-3">
        {items.map(({ sourceId, text }) => (
          <li key={sourceId} className="truncate py-2 text-sm">
            {text}
          </li>
        ))}
      </ul>
    </>
  )
}
