import { Fan, Sun, SunDim } from "lucide-react"
import { GENERAL_FIELD_SPECS, type GeneralValues } from "@/controller/fields"
import {
  bindFields,
  FieldColumns,
  NumericSettingField,
  type SettingsCardInputs,
} from "@/controller/panel"
import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { METRIC_COLORS } from "@/live/stats"
import { calibrationRangeLabel, rangeLabel } from "./model/ranges"

type SectionProps = SettingsCardInputs<GeneralValues>

export function DisplayModeSection(props: SectionProps) {
  const { values, onChange, disabled } = props
  const { t } = useTranslation()
  const { numeric } = bindFields(GENERAL_FIELD_SPECS, props)
  // The controller's flag reads the other way round: false lets the display dim by itself.
  const tiles = [
    {
      id: "display-mode-auto",
      flag: false,
      Icon: SunDim,
      label: t("velkor_fan.general.display_mode_auto", "Auto (dims when idle)"),
    },
    {
      id: "display-mode-on",
      flag: true,
      Icon: Sun,
      label: t("velkor_fan.general.display_mode_on", "Always on"),
    },
  ]
  return (
    <>
      <div
        role="radiogroup"
        aria-label={t("velkor_fan.general.system_card_title", "Display settings")}
        className="grid grid-cols-2 gap-3"
      >
        {tiles.map(({ id, flag, Icon, label }) => (
          <label
            key={id}
            className={cn(
              "flex min-h-20 cursor-pointer flex-col items-center justify-center gap-1.5 rounded-xl",
              "border p-2 text-center text-sm font-medium has-focus-visible:outline-2 has-focus-visible:outline-ring",
              values.lcd_auto === flag && "border-primary bg-accent text-accent-foreground",
              disabled && "cursor-not-allowed opacity-60",
            )}
          >
            <input
              type="radio"
              id={id}
              data-testid={id}
              name="display-mode"
              className="sr-only"
              checked={values.lcd_auto === flag}
              disabled={disabled}
              onChange={() => onChange("lcd_auto", flag)}
            />
            <Icon aria-hidden="true" className="size-6" />
            {label}
          </label>
        ))}
      </div>
      <FieldColumns most={2}>
        <NumericSettingField
          {...numeric("lcd_brightness")}
          label={t("velkor_fan.general.lcd_brightness", "Brightness")}
          unit="%"
          normalizeOnBlur
        />
        {values.lcd_auto === false && (
          <NumericSettingField
            {...numeric("display_dimm_time")}
            label={t("velkor_fan.general.display_dimm_time", "Dim after")}
            unit="s"
          />
        )}
      </FieldColumns>
    </>
  )
}

export function OutputMinimumsTiles(props: SectionProps) {
  const { t } = useTranslation()
  const { numeric } = bindFields(GENERAL_FIELD_SPECS, props)
  const tiles = [
    { key: "cal_intake", label: t("velkor_fan.general.min_fan_in", "Fan In") },
    { key: "cal_exhaust", label: t("velkor_fan.general.min_fan_out", "Fan Out") },
  ] as const
  return (
    <FieldColumns most={2}>
      {tiles.map(({ key, label }) => (
        <div key={key} className="space-y-2 rounded-xl border p-3">
          <p className="flex flex-wrap items-center gap-x-2 text-sm font-medium">
            <span className="flex items-center gap-2">
              <Fan aria-hidden="true" className="size-4 shrink-0 text-leaf" />
              {label}
            </span>
            <span className="text-xs font-normal text-muted-foreground">{rangeLabel(key)}</span>
          </p>
          <NumericSettingField
            {...numeric(key)}
            label={label}
            unit="%"
            layout="inline"
            rangeHint=""
          />
        </div>
      ))}
    </FieldColumns>
  )
}

export function CalibrationCard(props: SectionProps) {
  const { t } = useTranslation()
  const { numeric } = bindFields(GENERAL_FIELD_SPECS, props)
  const tiles = [
    {
      key: "cal_t1",
      label: t("velkor_fan.general.cal_t1_temperature", "T1 Temperature"),
      unit: "°C",
      colour: METRIC_COLORS.temp,
    },
    {
      key: "cal_rh",
      label: t("velkor_fan.general.cal_rh_humidity", "RH Humidity"),
      unit: "%",
      colour: METRIC_COLORS.humidity,
    },
    {
      key: "cal_t2",
      label: t("velkor_fan.general.cal_t2_temperature", "T2 Temperature"),
      unit: "°C",
      colour: METRIC_COLORS.temp,
    },
    {
      key: "cal_co2",
      label: t("velkor_fan.general.cal_ppm_co2", "PPM CO2"),
      unit: "ppm",
      colour: METRIC_COLORS.co2,
    },
  ] as const
  return (
    <FieldColumns most={2}>
      {tiles.map(({ key, label, unit, colour }) => (
        <div key={key} className="space-y-2 rounded-xl border p-3">
          <p className="flex flex-wrap items-center gap-x-2 text-sm font-medium">
            <span className="flex items-center gap-2">
              <span
                aria-hidden="true"
                className="size-2.5 shrink-0 rounded-full"
                style={{ backgroundColor: colour }}
              />
              {label}
            </span>
            <span className="text-xs font-normal text-muted-foreground">
              {calibrationRangeLabel(key)}
            </span>
          </p>
          <NumericSettingField
            {...numeric(key)}
            label={label}
            unit={unit}
            layout="inline"
            rangeHint=""
          />
        </div>
      ))}
    </FieldColumns>
  )
}
