/*
 * Holds the screens of a running session: showing the QR code, comparing the security code and
 * following the transfer, plus the phone's warnings, which the preview uses as well. The screens
 * draw the view they are given and report clicks through callbacks; moving on to the next one is
 * left to the controller. The one piece of state kept here is the countdown of the QR code, and it
 * affects nothing but the text on display.
 */
import { useEffect, useState } from "react"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { LanStartInfo } from "@/lancopy/desktopLink"
import {
  ProgressBar,
  percentOf,
  SecurityCode,
  Step,
  StepButtons,
  StepTitle,
} from "@/lancopy/display"
import { ConnectionHelp } from "./ConnectionHelp"
import { byteSize, cleanName } from "./model/shownNames"
import type { ReceiverController } from "./receiverController"
import type { ViewOf } from "./receiverView"

export function ScanCode({ started, onCancel }: { started: LanStartInfo; onCancel: () => void }) {
  const { t } = useTranslation()
  // Reaching zero swaps the text below for the expired one. The code stays on screen until the
  // phase changes or the user cancels.
  const seconds = useSecondsLeft(started.qrTtlMs)
  // The SVG is percent-encoded because a raw # would end the data URL and a raw % would be read as
  // an escape. Loaded as an image, its markup stays out of the page's own document. ConnectionHelp
  // gets the endpoint here, so it can show commands for the real port.
  return (
    <Step>
      <StepTitle>{t("settings.lan_receive.waiting_title")}</StepTitle>
      <img
        data-testid="lan-receive-qr"
        src={`data:image/svg+xml;charset=utf-8,${encodeURIComponent(started.qrSvg)}`}
        alt={t("settings.lan_receive.qr_alt")}
        width={256}
        height={256}
        className="rounded-lg bg-white"
      />
      <p>{t("settings.lan_receive.waiting_help")}</p>
      <p className="text-muted-foreground">
        {t("settings.lan_receive.network_info", { ...started })}
      </p>
      <p role="status" className="tabular">
        {seconds > 0
          ? t("settings.lan_receive.qr_ttl", { seconds })
          : t("settings.lan_receive.qr_expired")}
      </p>
      <ConnectionHelp endpoint={started} />
      <Button variant="outline" onClick={onCancel}>
        {t("settings.lan_sync.cancel")}
      </Button>
    </Step>
  )
}

/**
 * Counts down whole seconds to zero. The remaining time is worked out anew from the deadline at
 * each tick rather than lowered by one, so late or skipped timer ticks, as in a background tab,
 * don't add up to an error.
 */
function useSecondsLeft(lifetimeMs: number): number {
  // Fixed at the first render, and later values of lifetimeMs aren't read. performance.now is
  // monotonic, so a change of the system clock doesn't shift the deadline.
  const [deadline] = useState(() => performance.now() + lifetimeMs)
  const [seconds, setSeconds] = useState(() => Math.ceil(lifetimeMs / 1000))
  useEffect(() => {
    const timer = setInterval(() => {
      // Rounds up, so zero appears only when the time is really over: with a lifetime of 90,500 ms
      // the display starts at 91 and after 10 seconds shows 81, from 80.5. The maximum keeps it
      // from going below zero afterwards.
      setSeconds(Math.max(0, Math.ceil((deadline - performance.now()) / 1000)))
    }, 1000)
    return () => clearInterval(timer)
  }, [deadline])
  return seconds
}

interface CompareCodeProps {
  view: ViewOf<"comparing">
  controller: Pick<ReceiverController, "acceptSas" | "rejectSas">
}

/**
 * Both answers are locked while a decision is under way, so a second click can't send another or
 * the opposite one. The device name comes from the phone and passes through cleanName, which
 * strips control characters and limits its length.
 */
export function CompareCode({ view, controller }: CompareCodeProps) {
  const { t } = useTranslation()
  return (
    <Step>
      <StepTitle>{t("settings.lan_receive.comparing_title")}</StepTitle>
      <SecurityCode code={view.sas} testId="lan-receive-sas" />
      <p>{t("settings.lan_receive.comparing_device", { device: cleanName(view.device) })}</p>
      <PhoneWarnings count={view.warnings.length} />
      <StepButtons>
        <Button disabled={view.deciding} onClick={controller.acceptSas}>
          {t("settings.lan_receive.sas_match")}
        </Button>
        <Button variant="destructive" disabled={view.deciding} onClick={controller.rejectSas}>
          {t("settings.lan_receive.sas_no_match")}
        </Button>
      </StepButtons>
    </Step>
  )
}

/**
 * Repeats one general sentence per warning and takes just the count, so the content of a warning
 * never reaches the screen. Zero renders nothing.
 */
export function PhoneWarnings({ count }: { count: number }) {
  const { t } = useTranslation()
  return Array.from({ length: count }, (_, index) => (
    // biome-ignore lint/suspicious/noArrayIndexKey: they all say the same
    <p key={index}>{t("settings.lan_receive.warnings.other")}</p>
  ))
}

interface ReceivingProps {
  view: ViewOf<"receiving">
  onCancel: () => void
}

/**
 * The bar counts files, not bytes, so it stands still during a large photo. While the total is 0
 * the start text is shown; the size appears once the total is known, with 1,500,000 bytes written
 * as 1.5 MB in English.
 */
export function Receiving({ view: { files, totalFiles, bytes }, onCancel }: ReceivingProps) {
  const { t, i18n } = useTranslation()
  return (
    <Step>
      <p role="status" className="tabular">
        {totalFiles > 0
          ? t("settings.lan_receive.receiving", {
              files,
              total: totalFiles,
              size: byteSize(bytes, i18n.language),
            })
          : t("settings.lan_receive.receiving_start")}
      </p>
      <ProgressBar
        label={t("settings.lan_receive.progress_label")}
        percent={percentOf(files, totalFiles)}
      />
      <Button variant="outline" onClick={onCancel}>
        {t("settings.lan_sync.cancel")}
      </Button>
    </Step>
  )
}
