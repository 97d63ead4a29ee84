/*
 * Shows the late steps of receiving a copy: preparation under way, the prepared copy waiting for a
 * decision, and the change being applied or undone. The components keep no state of their own:
 * they draw the view or progress handed to them and pass clicks on to callbacks.
 */
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { Step, StepButtons, StepTitle, useDomainNames, Waiting } from "@/lancopy/display"
import type { PrepareProgress } from "@/lancopy/receiver"
import { lostLabelList } from "./model/shownNames"
import { ReceiverErrorText } from "./ReceiverErrorText"
import type { ReceiverController } from "./receiverController"
import type { ViewOf } from "./receiverView"

/**
 * Progress is null until the first report arrives; a general starting text stands in for it.
 */
interface PreparingProps {
  progress: PrepareProgress | null
  onCancel: () => void
}

/**
 * The step picks the text, and the fields of progress fill its placeholders. The domain comes
 * after the spread so that its readable name replaces the raw one.
 */
export function Preparing({ progress, onCancel }: PreparingProps) {
  const { t } = useTranslation()
  const namesOf = useDomainNames()
  return (
    <Step>
      <Waiting
        text={
          progress
            ? t(`settings.lan_receive.progress.${progress.step}`, {
                ...progress,
                domain: namesOf([progress.domain]),
              })
            : t("settings.lan_receive.progress.starting")
        }
      />
      <Button variant="outline" onClick={onCancel}>
        {t("settings.lan_sync.cancel")}
      </Button>
    </Step>
  )
}

/**
 * The two controller functions go to the buttons detached from their object, so they must work
 * without this.
 */
interface PreparedProps {
  view: ViewOf<"prepared">
  controller: Pick<ReceiverController, "apply" | "discard">
}

/**
 * While the confirmation is pending, both buttons are disabled, so the copy can't be applied twice
 * or discarded from here in the meantime. An error appears above the buttons, which stay in place
 * for another try.
 */
export function Prepared({ view, controller }: PreparedProps) {
  const { t } = useTranslation()
  const domains = useDomainNames()(view.domains)
  const { confirming, lostLabels } = view
  return (
    <Step>
      <StepTitle>{t("settings.lan_receive.prepared.title")}</StepTitle>
      <p>{t("settings.lan_receive.prepared.body", { domains })}</p>
      <p>{t(`settings.lan_receive.prepared.mode_${view.mode}`)}</p>
      {lostLabels.length > 0 && (
        <p role="alert">
          {t("settings.lan_receive.preview.labels_lost", { names: lostLabelList(lostLabels) })}
        </p>
      )}
      {confirming && <Waiting text={t("settings.lan_receive.prepared.confirming")} />}
      <ReceiverErrorText error={view.error} />
      <StepButtons>
        <Button disabled={confirming} onClick={controller.apply}>
          {t("settings.lan_receive.prepared.apply")}
        </Button>
        <Button variant="outline" disabled={confirming} onClick={controller.discard}>
          {t("settings.lan_receive.prepared.discard")}
        </Button>
      </StepButtons>
    </Step>
  )
}

/**
 * Offers no buttons, so this step can't be cancelled from here. Undo has its own text; any other
 * action shows the general one.
 */
export function Applying({ view }: { view: ViewOf<"applying"> }) {
  const { t } = useTranslation()
  return (
    <Step>
      <Waiting
        text={t(
          view.action === "undo"
            ? "settings.lan_receive.applying_undo"
            : "settings.lan_receive.applying",
        )}
      />
      <ReceiverErrorText error={view.error} />
    </Step>
  )
}
