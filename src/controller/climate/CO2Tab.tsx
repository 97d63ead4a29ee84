import {
  CO2_KEYS,
  type Co2Values,
  co2PartialSchema,
  co2ReportedSchema,
  completeCo2Patch,
  updateCO2,
  useCO2Form,
} from "@/controller/fields"
import { TabTemplate, useSettingsForm } from "@/controller/panel"
import { useSetpointMutation, useSetpointQuery, withDeviceKey } from "@/controller/setpoint"
import { getPlatformKind } from "@/core/platform"
import { useTranslation } from "@/i18n"
import { Co2Cards } from "./Co2Cards"

const useCo2SetpointValues = (deviceId: string) =>
  useSetpointQuery<Co2Values>(deviceId, CO2_KEYS, { schema: co2ReportedSchema })

function useCo2SettingsSave(deviceId: string) {
  const { t } = useTranslation()
  const form = useCO2Form(deviceId)
  return useSetpointMutation(deviceId, {
    updateFn: updateCO2,
    schema: co2PartialSchema,
    getValidationValues: (patch) => completeCo2Patch(patch, { ...form.getState() }),
    validationMessage: ({ issues }) =>
      issues.some((issue) => issue.code === "custom" && issue.path[0] === "disperse_min")
        ? t(
            "velkor_fan.dispersal_minimum",
            "La dispersión debe durar al menos 00:01 antes de guardar o activar CO₂.",
          )
        : undefined,
    successMessage: t("velkor_fan.settings_saved.co2", "CO₂ settings saved successfully"),
    errorFallback: t("velkor_fan.settings_not_saved.co2", "Failed to save CO₂ settings"),
  })
}

export const CO2Tab = withDeviceKey(({ deviceId }: { deviceId: string }) => {
  const { cards, frame } = useSettingsForm({
    deviceId,
    store: useCO2Form(deviceId),
    keys: CO2_KEYS,
    reported: useCo2SetpointValues(deviceId),
    mutation: useCo2SettingsSave(deviceId),
  })
  return (
    <TabTemplate tab="co2" {...frame}>
      <Co2Cards {...cards} deviceId={getPlatformKind() === "native" ? deviceId : undefined} />
    </TabTemplate>
  )
})
