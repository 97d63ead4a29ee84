import { useEffect, useState } from "react"
import { LabeledInput } from "@/controller/panel"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { readDayCounter } from "../model/deviceTime"
import { requestDayCounter } from "./clockApi"
import type { ClockRequestInputs } from "./useClockRequests"

interface DayCounterProps extends ClockRequestInputs {
  reported: number | undefined
}

export function DayCounter({ deviceId, blocked, request, reported }: DayCounterProps) {
  const { t } = useTranslation()
  const [typed, setTyped] = useState<string>()
  const value = readDayCounter(typed)
  const isConfirmed = value !== undefined && value === reported
  useEffect(() => {
    if (isConfirmed) setTyped(undefined)
  }, [isConfirmed])

  return (
    <div className="flex flex-wrap items-end gap-x-3 gap-y-2 border-t pt-4">
      <LabeledInput
        className="flex-1 basis-40"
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
      <Button
        variant="secondary"
        data-testid="day-counter-save"
        disabled={blocked || value === undefined}
        onClick={() =>
          value !== undefined &&
          request({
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
      <p data-testid="day-counter-reported" className="w-full text-xs text-muted-foreground">
        {t("velkor_fan.general.clock_device_time", "Controller reports")}: {reported ?? "—"}
      </p>
    </div>
  )
}
