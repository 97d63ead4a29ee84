/*
 * Shows the date and time a controller reports and lets the user request a new clock setting or
 * day counter. A polled document and live telemetry are reduced to one report, which feeds the
 * status line and the day counter, while the time form starts from the document. Both forms send
 * through one shared request helper, so a request in progress blocks the two together. Nothing
 * typed is taken as done: a request only asks, and the card waits for the controller's next report
 * to show the result.
 */
import { useQuery } from "@tanstack/react-query"
import { useEffect, useState } from "react"
import { Button, cn, Input } from "@/core/ui"
import { type DeviceClockReport, useDashboardTelemetryStore } from "@/devices/telemetry"
import { useTranslation } from "@/i18n"
import { fetchDeviceClock, requestDayCounter, requestTimeSync } from "./clockApi"
import {
  type ClockDocument,
  deviceLocalToEpochSeconds,
  freshAge,
  newestReport,
  offsetChoices,
  offsetLabel,
  readDayCounter,
} from "./model/deviceTime"
import { useClockRequests } from "./useClockRequests"

interface DeviceClockCardProps {
  deviceId: string
  disabled: boolean
}

/**
 * The key remounts everything for another device, so that drafts and confirmations don't carry
 * over.
 */
export function DeviceClockCard(props: DeviceClockCardProps) {
  return <ClockOfDevice key={props.deviceId} {...props} />
}

function ClockOfDevice({ deviceId, disabled }: DeviceClockCardProps) {
  const clock = useQuery({
    queryKey: ["device", deviceId, "clock"],
    queryFn: () => fetchDeviceClock(deviceId),
    refetchInterval: 5000,
  })
  const { busy, request } = useClockRequests()
  // This value isn't looked up by device, so newestReport gets the device id along with both
  // candidates.
  const live = useDashboardTelemetryStore(({ telemetry }) => telemetry.device_clock_report)
  const report = newestReport(live as DeviceClockReport | null, clock.data?.reported, deviceId)
  // True after the first attempt, even a failed one. The forms can therefore open without a
  // document too, and the time form then starts from its fallback values.
  const hasBeenRead = clock.isFetched
  const blocked = disabled || busy || !hasBeenRead
  // `blocked` is for inputs and sending, `busy` for Cancel, which stays usable while the card is
  // disabled.
  const inputs = { deviceId, blocked, busy, request }
  return (
    <div className="space-y-4">
      <ReportLine report={report} />
      <TimeForm
        // The first answer fills in the form; later ones leave the user's choices alone.
        key={String(clock.data !== undefined)}
        {...inputs}
        document={clock.data}
        onRequested={() => clock.refetch()}
      />
      <DayCounter {...inputs} reported={report?.day_counter ?? undefined} />
    </div>
  )
}

function ReportLine({ report }: { report: DeviceClockReport | undefined }) {
  const { t } = useTranslation()
  const [now, setNow] = useState(Date.now)
  // The age grows without new reports, so the line needs its own clock. Keeping it here spares the
  // forms a render every ten seconds.
  useEffect(() => {
    const ticker = setInterval(() => setNow(Date.now()), 10_000)
    return () => clearInterval(ticker)
  }, [])
  // Without an age the report is marked as unconfirmed, but its date and time are still shown.
  const age = freshAge(report, now)
  return (
    <div className="rounded-xl bg-muted px-3 py-2.5">
      <p data-testid="clock-device-time" className="flex items-center gap-2 text-sm font-medium">
        <span
          aria-hidden="true"
          className={cn("size-2 shrink-0 rounded-full", age === undefined ? "bg-input" : "bg-leaf")}
        />
        <span className="tabular">
          {t("velkor_fan.general.clock_device_time", "Controller reports")}:{" "}
          {report
            ? `${report.date ?? "—"} ${report.time ?? "—"}`
            : t("velkor_fan.general.clock_no_report", "No report yet")}
        </span>
      </p>
      <p data-testid="clock-freshness" className="mt-0.5 pl-4 text-xs text-muted-foreground">
        {age === undefined
          ? t("velkor_fan.general.clock_not_current", "Current date and time unconfirmed")
          : t("velkor_fan.general.clock_received_ago", "Received {{seconds}} s ago", {
              seconds: age,
            })}
      </p>
    </div>
  )
}

interface RequestInputs {
  deviceId: string
  blocked: boolean
  busy: boolean
  request: ReturnType<typeof useClockRequests>["request"]
}

interface TimeFormProps extends RequestInputs {
  document: ClockDocument | undefined
  onRequested(): void
}

function TimeForm({ deviceId, blocked, busy, request, document, onRequested }: TimeFormProps) {
  const { t } = useTranslation()
  const { policy, reported } = document ?? {}
  // "07:05:30" gives "07" and "05", which Number turns into 7 and 5 for the fields below; without
  // a reported time both start at 0.
  const [reportedHour = "0", reportedMinute = "0"] = reported?.time?.split(":") ?? []
  const [isAuto, setAuto] = useState(policy?.auto === true)
  // In minutes, like the options of the select.
  const [offset, setOffset] = useState(policy?.tz ?? 0)
  const [date, setDate] = useState(reported?.date ?? "")
  const [hour, setHour] = useState(String(Number(reportedHour)))
  const [minute, setMinute] = useState(String(Number(reportedMinute)))
  // Sync only opens the question; send() runs from Confirm.
  const [isConfirming, setConfirming] = useState(false)

  // Number("") is 0, so without the check a cleared hour would pass for midnight.
  const number = (text: string) => (text.trim() === "" ? Number.NaN : Number(text))
  const ts = deviceLocalToEpochSeconds(date, number(hour), number(minute), offset)
  // Internet time needs no date, so a half-filled manual form doesn't hold it back.
  const canSend = !blocked && (isAuto || ts !== null)
  const modes = [
    { auto: true, label: t("velkor_fan.general.clock_auto", "Internet time (auto)") },
    { auto: false, label: t("velkor_fan.general.clock_manual_datetime", "Set date and time") },
  ]

  async function send() {
    if (!canSend) return
    await request({
      // Auto mode sends the offset alone, manual mode the moment as well. canSend has already
      // ruled out a null ts in manual mode; the repeated test narrows the type.
      send: () =>
        requestTimeSync(deviceId, isAuto || ts === null ? { tz: offset } : { ts, tz: offset }),
      requested: t(
        "velkor_fan.general.clock_requested",
        "Date and time requested; awaiting controller report",
      ),
      failed: t("velkor_fan.general.clock_sync_failed", "Time sync failed"),
      onRequested,
    })
    // Runs after the request resolves, so the question stays open in the meantime.
    setConfirming(false)
  }

  // The date, hour and minute inputs disappear in auto mode, but their values live in this
  // component and are back when the user returns to manual.
  return (
    <div className="space-y-3">
      <div className="grid gap-2 sm:grid-cols-2">
        {modes.map(({ auto, label }) => (
          <label
            key={label}
            className={cn(
              "flex min-h-11 cursor-pointer items-center gap-2.5 rounded-xl border px-3 text-sm font-medium",
              isAuto === auto && "border-primary bg-accent text-accent-foreground",
              blocked && "cursor-not-allowed opacity-60",
            )}
          >
            <input
              type="radio"
              name="clock-mode"
              className="accent-primary"
              checked={isAuto === auto}
              disabled={blocked}
              onChange={() => {
                setAuto(auto)
                // The mode decides what send() posts, so a pending confirmation is withdrawn and
                // has to be given again.
                setConfirming(false)
              }}
            />
            {label}
          </label>
        ))}
      </div>
      <div>
        <label htmlFor="clock-offset" className="text-label text-muted-foreground">
          {t("velkor_fan.general.clock_device_offset", "Controller UTC offset")}
        </label>
        <select
          id="clock-offset"
          value={offset}
          disabled={blocked}
          onChange={(event) => setOffset(Number(event.target.value))}
          className="tabular mt-1.5 h-11 w-full rounded-md border border-input bg-card px-3 text-base disabled:opacity-60"
        >
          {offsetChoices(offset).map((minutes) => (
            <option key={minutes} value={minutes}>
              {offsetLabel(minutes)}
            </option>
          ))}
        </select>
        <p className="mt-1.5 text-xs text-muted-foreground">
          {t(
            "velkor_fan.general.clock_offset_hint",
            "Fixed controller offset, independent of this phone. Internet mode reuses it on reconnect; manual mode preserves the controller clock.",
          )}
        </p>
      </div>
      {!isAuto && (
        <div className="grid grid-cols-[2fr_1fr_1fr] gap-2">
          <ClockInput
            id="clock-date"
            label={t("velkor_fan.general.clock_date", "Date")}
            type="date"
            min="2000-01-01"
            max="2038-01-19"
            value={date}
            disabled={blocked}
            onChange={setDate}
          />
          <ClockInput
            id="clock-hour"
            label={t("velkor_fan.general.time_hour", "Hour")}
            type="number"
            min={0}
            max={23}
            value={hour}
            disabled={blocked}
            onChange={setHour}
          />
          <ClockInput
            id="clock-minute"
            label={t("velkor_fan.general.time_minute", "Minute")}
            type="number"
            min={0}
            max={59}
            value={minute}
            disabled={blocked}
            onChange={setMinute}
          />
        </div>
      )}
      <div className="flex flex-wrap items-center gap-2">
        <p
          data-testid="clock-last-synced"
          className="flex-1 basis-40 text-xs text-muted-foreground"
        >
          {t("velkor_fan.general.clock_last_requested", "Last request")}:{" "}
          {document?.last_requested_at ?? "—"}
        </p>
        {isConfirming ? (
          <>
            <span className="text-sm">
              {t("velkor_fan.general.clock_confirm", "Apply to device?")}
            </span>
            <Button data-testid="clock-sync-confirm" disabled={!canSend} onClick={send}>
              {t("velkor_fan.general.confirm", "Confirm")}
            </Button>
            <Button variant="outline" disabled={busy} onClick={() => setConfirming(false)}>
              {t("velkor_fan.general.cancel", "Cancel")}
            </Button>
          </>
        ) : (
          <Button
            variant="secondary"
            data-testid="clock-sync-btn"
            disabled={!canSend}
            onClick={() => setConfirming(true)}
          >
            {t("velkor_fan.general.clock_sync", "Sync")}
          </Button>
        )}
      </div>
    </div>
  )
}

/**
 * Replaces the native onChange by one that receives the text itself.
 */
type ClockInputProps = Omit<React.ComponentProps<typeof Input>, "onChange"> & {
  label: string
  onChange(text: string): void
}

/**
 * The label is tied to the input through `id`, which callers have to pass. Because `rest` is
 * spread after className, a className from a caller would replace the default one.
 */
function ClockInput({ label, onChange, ...rest }: ClockInputProps) {
  return (
    <div className="min-w-0">
      <label htmlFor={rest.id} className="text-label text-muted-foreground">
        {label}
      </label>
      <Input
        className="tabular mt-1.5 h-11 text-base"
        {...rest}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}

interface DayCounterProps extends RequestInputs {
  reported: number | undefined
}

function DayCounter({ deviceId, blocked, request, reported }: DayCounterProps) {
  const { t } = useTranslation()
  // undefined means no draft, and the field then follows the reported count. An emptied field is
  // "", which `??` keeps, so it stays empty instead of jumping back.
  const [typed, setTyped] = useState<string>()
  // undefined if there is no usable number, which also disables the button.
  const value = readDayCounter(typed)
  // The first test matters before any report or draft: undefined would otherwise equal undefined.
  const isConfirmed = value !== undefined && value === reported
  // The draft is kept until the controller reports the same number. With 12 typed over 11 the
  // field holds 12 through further reports of 11, then lets go once 12 arrives and follows the
  // controller again.
  useEffect(() => {
    if (isConfirmed) setTyped(undefined)
  }, [isConfirmed])

  return (
    <div className="flex flex-wrap items-end gap-x-3 gap-y-2 border-t pt-4">
      <div className="min-w-0 flex-1 basis-40">
        <ClockInput
          id="day-counter"
          label={t("velkor_fan.general.day_counter", "Day Counter")}
          type="number"
          min={0}
          max={255}
          step={1}
          value={typed ?? reported ?? ""}
          disabled={blocked}
          onChange={setTyped}
        />
        <p data-testid="day-counter-reported" className="mt-1.5 text-xs text-muted-foreground">
          {t("velkor_fan.general.clock_device_time", "Controller reports")}: {reported ?? "—"}
        </p>
      </div>
      <Button
        variant="secondary"
        className="mb-5.5"
        data-testid="day-counter-save"
        disabled={blocked || value === undefined}
        onClick={() =>
          value !== undefined &&
          request({
            // No onRequested is passed here, so the new count shows with the next live report or
            // five-second poll.
            send: () => requestDayCounter(deviceId, value),
            requested: t(
              "velkor_fan.general.day_counter_requested",
              "Day Counter requested; awaiting controller report",
            ),
            failed: t("velkor_fan.general.day_counter_failed", "Could not request Day Counter"),
          })
        }
      >
        {t("velkor_fan.general.day_counter_save", "Save Day Counter")}
      </Button>
    </div>
  )
}
