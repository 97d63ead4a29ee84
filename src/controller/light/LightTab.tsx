/*
 * Joins the light form's store, the reported values and the save mutation, all for the same
 * deviceId, into the props of one tab. useSettingsForm returns them in two parts. `frame` goes to
 * TabTemplate, which shows loading, news and save status, and `cards` goes to the fields in
 * LightCards.
 */
import {
  fillKeyGroups,
  LIGHT_KEYS,
  LIGHT_ORDERED_PAIRS,
  type LightValues,
  lightPartialSchema,
  lightReportedSchema,
  updateLight,
  useLightForm,
} from "@/controller/fields"
import { pairMessage, TabTemplate, useSettingsForm } from "@/controller/panel"
import { useSetpointMutation, useSetpointQuery, withDeviceKey } from "@/controller/setpoint"
import { useTranslation } from "@/i18n"
import { LightCards } from "./LightCards"

const useLightSetpointValues = (deviceId: string) =>
  useSetpointQuery<LightValues>(deviceId, LIGHT_KEYS, { schema: lightReportedSchema })

function useLightSettingsSave(deviceId: string) {
  const { t } = useTranslation()
  const form = useLightForm(deviceId)
  return useSetpointMutation(deviceId, {
    updateFn: updateLight,
    schema: lightPartialSchema,
    // The form is read through getState() each time this runs, not taken from a render, so the
    // values that go with the patch are the current ones. fillKeyGroups gets a shallow copy, not
    // the store's own object.
    getValidationValues: (patch) =>
      fillKeyGroups(patch, { ...form.getState() }, LIGHT_ORDERED_PAIRS),
    validationMessage: pairMessage,
    successMessage: t("velkor_fan.settings_saved.light", "Light settings saved successfully"),
    errorFallback: t("velkor_fan.settings_not_saved.light", "Failed to save Light settings"),
  })
}

export const LightTab = withDeviceKey(({ deviceId }: { deviceId: string }) => {
  const { cards, frame } = useSettingsForm({
    deviceId,
    store: useLightForm(deviceId),
    keys: LIGHT_KEYS,
    reported: useLightSetpointValues(deviceId),
    mutation: useLightSettingsSave(deviceId),
  })
  return (
    <TabTemplate tab="light" {...frame}>
      <LightCards {...cards} />
    </TabTemplate>
  )
})
