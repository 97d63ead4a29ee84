import { useGeneralSetpointValues, useGeneralSettingsSave } from "@/controller/exits"
import { GENERAL_KEYS, type GeneralValues, useGeneralForm } from "@/controller/fields"
import {
  CollapsiblePanelCard,
  infoSections,
  SettingRow,
  SettingsCard,
  type SettingsCardInputs,
  TabTemplate,
  useSettingsForm,
} from "@/controller/panel"
import { PresetsCard } from "@/controller/presets"
import { withDeviceKey } from "@/controller/setpoint"
import { useTranslation } from "@/i18n"
import { useDashboardTelemetryStore } from "@/live/telemetry"
import { DeviceClockCard } from "./clock/DeviceClockCard"
import { DeviceActionsCard } from "./DeviceActionsCard"
import { CalibrationCard, DisplayModeSection, OutputMinimumsTiles } from "./HardwareSections"
import { UpdateFirmwareCard } from "./UpdateFirmwareCard"
import { WifiSignalIndicator } from "./WifiSignalIndicator"

export const GeneralTab = withDeviceKey(({ deviceId }: { deviceId: string }) => {
  const { cards, frame } = useSettingsForm({
    deviceId,
    store: useGeneralForm(deviceId),
    keys: GENERAL_KEYS,
    reported: useGeneralSetpointValues(deviceId),
    mutation: useGeneralSettingsSave(deviceId),
  })
  return (
    <TabTemplate tab="general" {...frame}>
      <DeviceCard deviceId={deviceId} />
      <GeneralSettingsList {...cards} deviceId={deviceId} />
    </TabTemplate>
  )
})

function DeviceCard({ deviceId }: { deviceId: string }) {
  const { t } = useTranslation()
  const rssi = useDashboardTelemetryStore(({ telemetry }) => telemetry.wifi_rssi)
  return (
    <SettingsCard
      title={t("velkor_fan.general.device_card_title", "Connection and remote actions")}
    >
      <SettingRow label={t("velkor_fan.general.wifi_signal", "WiFi Signal")}>
        <div className="flex justify-end">
          <WifiSignalIndicator rssi={rssi as number | null | undefined} />
        </div>
      </SettingRow>
      <DeviceActionsCard deviceId={deviceId} />
    </SettingsCard>
  )
}

type GeneralSettingsListProps = SettingsCardInputs<GeneralValues> & { deviceId: string }

function GeneralSettingsList({ deviceId, ...cards }: GeneralSettingsListProps) {
  const { t } = useTranslation()
  const whatItIs = t("velkor_fan.info.labels.what_it_is", "What it is")
  const howToUse = t("velkor_fan.info.labels.how_to_use", "How to use")
  return (
    <>
      <CollapsiblePanelCard
        title={t("velkor_fan.general.fw_card_title", "Update firmware")}
        infoSections={infoSections("general.update_firmware", ["what_it_is", "how_to_use"])}
      >
        <UpdateFirmwareCard deviceId={deviceId} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        title={t("velkor_fan.general.system_card_title", "Display settings")}
        infoSections={infoSections("general.display")}
      >
        <DisplayModeSection {...cards} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        title={t("velkor_fan.general.clock_title", "Device clock")}
        infoSections={[
          {
            label: whatItIs,
            content: t(
              "velkor_fan.general.clock_info_what",
              "The controller real-time clock (RTC). Drives lighting schedules.",
            ),
          },
          {
            label: howToUse,
            content: t(
              "velkor_fan.general.clock_info_how",
              "Choose internet time or set the date and time yourself, then press Sync and Confirm. The card shows only the date and time received from the controller; a request is not a confirmed reading.",
            ),
          },
        ]}
      >
        <DeviceClockCard deviceId={deviceId} disabled={cards.disabled} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        title={t("velkor_fan.general.presets_title", "Presets (scenes)")}
        infoSections={[
          {
            label: whatItIs,
            content: t(
              "velkor_fan.general.presets_info_what",
              "Named snapshots of valid configuration received from the device.",
            ),
          },
          {
            label: howToUse,
            content: t(
              "velkor_fan.general.presets_info_how",
              "Create a preset from the received configuration, or save into an existing one. Preview shows its settings in every tab without changing anything; Apply sends them to the device. Delete removes a preset for good.",
            ),
          },
        ]}
      >
        <PresetsCard deviceId={deviceId} disabled={cards.disabled} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        title={t("velkor_fan.general.min_outputs_title", "Output minimums")}
        infoSections={infoSections("general.min_outputs", ["what_it_is", "how_to_use"])}
      >
        <OutputMinimumsTiles {...cards} />
      </CollapsiblePanelCard>
      <CollapsiblePanelCard
        title={t("velkor_fan.general.section_calibration", "Calibration")}
        infoSections={infoSections("general.calibration")}
      >
        <CalibrationCard {...cards} />
      </CollapsiblePanelCard>
    </>
  )
}
