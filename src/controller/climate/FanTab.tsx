import {
  FAN_KEYS,
  FAN_ORDERED_PAIRS,
  type FanValues,
  fanPartialSchema,
  fanReportedSchema,
  fillKeyGroups,
  updateFan,
  useFanForm,
} from "@/controller/fields"
import { pairMessage, TabTemplate, useSettingsForm } from "@/controller/panel"
import { useSetpointMutation, useSetpointQuery, withDeviceKey } from "@/controller/setpoint"
import { useTranslation } from "@/i18n"
import { FanCards } from "./FanCards"

const useFanSetpointValues = (deviceId: string) =>
  useSetpointQuery<FanValues>(deviceId, FAN_KEYS, { schema: fanReportedSchema })

function useFanSettingsSave(deviceId: string) {
  const { t } = useTranslation()
  const form = useFanForm(deviceId)
  return useSetpointMutation(deviceId, {
    updateFn: updateFan,
    schema: fanPartialSchema,
    getValidationValues: (patch) => fillKeyGroups(patch, { ...form.getState() }, FAN_ORDERED_PAIRS),
    validationMessage: pairMessage,
    successMessage: t("velkor_fan.settings_saved.fan", "Fan settings saved successfully"),
    errorFallback: t("velkor_fan.settings_not_saved.fan", "Failed to save Fan settings"),
  })
}

export const FanTab = withDeviceKey(({ deviceId }: { deviceId: string }) => {
  const { cards, frame } = useSettingsForm({
    deviceId,
    store: useFanForm(deviceId),
    keys: FAN_KEYS,
    reported: useFanSetpointValues(deviceId),
    mutation: useFanSettingsSave(deviceId),
  })
  return (
    <TabTemplate tab="fan" {...frame}>
      <FanCards {...cards} />
    </TabTemplate>
  )
})
