/*
 * Puts the receiving feature together: it obtains the dependencies, creates one controller from
 * them and draws the screen for the controller's current phase. Control runs in a circle: a step
 * calls a controller method, the controller's store changes, and useStore renders ReceiverStep
 * again with the new view. The steps therefore decide nothing about what comes next. Without
 * dependencies no controller is created, and just a card with an explanation remains.
 */
import { useEffect, useState } from "react"
import { useStore } from "zustand"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { Step, StepTitle, Waiting } from "@/lancopy/display"
import { type LanReceiveDeps, realReceiveDeps } from "@/lancopy/receiver"
import { Applying, Prepared, Preparing } from "./ApplySteps"
import { IdleView } from "./IdleView"
import { endTextKey } from "./model/errorTexts"
import { Preview } from "./Preview"
import { ReceiveCard } from "./ReceiveCard"
import { ReceiverErrorText } from "./ReceiverErrorText"
import { createReceiverController, type ReceiverController } from "./receiverController"
import type { ReceiverView } from "./receiverView"
import { CompareCode, Receiving, ScanCode } from "./SessionSteps"

/** "Receive from phone". */
export function LanReceiveSection() {
  const { t } = useTranslation()
  // The function itself is passed, not its result, so React calls it for the first render and
  // keeps the answer; later renders reuse the same dependencies.
  const [deps] = useState(realReceiveDeps)
  return deps ? (
    <ReceiveAreas deps={deps} />
  ) : (
    <ReceiveCard text={t("settings.lan_receive.unavailable")} />
  )
}

/**
 * Separate from the section above because hooks can't be called conditionally: here deps is known
 * to exist, so the controller can be created without a check.
 */
function ReceiveAreas({ deps }: { deps: LanReceiveDeps }) {
  const { t } = useTranslation()
  // Held in state so that renders don't create a second controller and lose the running session's
  // view.
  const [controller] = useState(() => createReceiverController(deps))
  // The return value of mount goes back to React as the effect's cleanup, which runs when the
  // section leaves the screen.
  useEffect(() => controller.mount(), [controller])
  const view = useStore(controller.view)
  return (
    <ReceiveCard text={t("settings.lan_receive.intro")}>
      <ReceiverStep view={view} controller={controller} />
    </ReceiveCard>
  )
}

interface ReceiverStepProps {
  view: ReceiverView
  controller: Omit<ReceiverController, "view" | "mount">
}

/**
 * Picks the step by phase, which also narrows the view to the fields of that phase. Controller
 * methods are handed on detached, as in controller.cancel, so they must work without this; used
 * directly as click handlers, they also receive the event as an argument.
 */
export function ReceiverStep({ view, controller }: ReceiverStepProps) {
  const { t } = useTranslation()
  switch (view.phase) {
    case "loading":
      return (
        <div className="p-4 text-sm">
          <Waiting text={t("settings.lan_receive.loading")} />
        </div>
      )
    case "unavailable":
      return <p className="p-4 text-sm">{t("settings.lan_receive.unavailable")}</p>
    case "idle":
      return <IdleView view={view} controller={controller} />
    case "starting":
      return (
        <Step>
          <Waiting text={t("settings.lan_receive.starting")} />
        </Step>
      )
    case "waiting":
      return <ScanCode started={view.started} onCancel={controller.cancel} />
    case "comparing":
      return <CompareCode view={view} controller={controller} />
    case "receiving":
      return <Receiving view={view} onCancel={controller.cancel} />
    case "received":
      return <Preview view={view} controller={controller} />
    case "preparing":
      return <Preparing progress={view.progress} onCancel={controller.cancelPrepare} />
    case "prepared":
      return <Prepared view={view} controller={controller} />
    case "applying":
      return <Applying view={view} />
    // Starting, failed and ended all render a Step at the same place, so React would carry one
    // instance over from phase to phase. The differing keys make it mount a fresh one.
    case "failed":
      return (
        <Step key="failed">
          <StepTitle>{t("settings.lan_receive.failed_title")}</StepTitle>
          <ReceiverErrorText error={view.error} />
          <Button onClick={controller.reset}>{t("settings.lan_sync.retry")}</Button>
        </Step>
      )
    case "ended":
      return (
        <Step key="ended" role="status">
          <p>{t(endTextKey(view.state, view.reason))}</p>
          <Button onClick={controller.reset}>{t("settings.lan_sync.retry")}</Button>
        </Step>
      )
  }
}
