import { useState } from "react"
import { LabeledInput } from "@/controller/panel"
import { Button, cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  type ClockDocument,
  deviceLocalToEpochSeconds,
  offsetChoices,
  offsetLabel,
} from "../model/deviceTime"
import { requestTimeSync } from "./clockApi"
import type { ClockRequestInputs } from "./useClockRequests"

interface TimeFormProps extends ClockRequestInputs {
  document: ClockDocument | undefined
  onRequested(): void
}

export function TimeForm({
  deviceId,
  blocked,
  busy,
  request,
  document,
  onRequested,
}: TimeFormProps) {
  const { t } = useTranslation()
  const { policy, reported } = document ?? {}
  const [reportedHour = "0", reportedMinute = "0"] = reported?.time?.split(":") ?? []
  const [isAuto, setAuto] = useState(policy?.auto === true)
  // While nobody could read the controller's offset, the user says it: a guess would shift the lights.
  const [offset, setOffset] = useState(document && (policy?.tz ?? 0))
  const [date, setDate] = useState(reported?.date ?? "")
  const [hour, setHour] = useState(String(Number(reportedHour)))
  const [minute, setMinute] = useState(String(Number(reportedMinute)))
  const [isConfirming, setConfirming] = useState(false)

  const number = (text: string) => (text.trim() === "" ? Number.NaN : Number(text))
  const ts = deviceLocalToEpochSeconds(date, number(hour), number(minute), offset ?? Number.NaN)
  const canSend = !blocked && offset !== undefined && (isAuto || ts !== null)
  const modes = [
    { auto: true, label: t("velkor_fan.general.clock_auto", "Internet time (auto)") },
    { auto: false, label: t("velkor_fan.general.clock_manual_datetime", "Set date and time") },
  ]

  async function send() {
    if (!canSend || offset === undefined) return
    await request({
      send: () =>
        requestTimeSync(deviceId, isAuto || ts === null ? { tz: offset } : { ts, tz: offset }),
      requested: t(
        "velkor_fan.general.clock_requested",
        "Date and time requested; awaiting controller report",
      ),
      failed: t("velkor_fan.general.clock_sync_failed", "Time sync failed"),
      onRequested,
    })
    setConfirming(false)
  }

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
          value={offset ?? ""}
          disabled={blocked}
          onChange={(event) => setOffset(Number(event.target.value))}
          className="tabular mt-1.5 h-11 w-full rounded-md border border-input bg-card px-3 text-base disabled:opacity-60"
        >
          {offset === undefined && (
            <option value="" disabled>
              —
            </option>
          )}
          {offsetChoices(offset ?? 0).map((minutes) => (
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
          <LabeledInput
            id="clock-date"
            label={t("velkor_fan.general.clock_date", "Date")}
            type="date"
            min="2000-01-01"
            max="2038-01-19"
            value={date}
            disabled={blocked}
            onChange={setDate}
          />
          <LabeledInput
            id="clock-hour"
            label={t("velkor_fan.general.time_hour", "Hour")}
            type="number"
            min={0}
            max={23}
            value={hour}
            disabled={blocked}
            onChange={setHour}
          />
          <LabeledInput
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
