import { AutoSaveStatus } from "./AutoSaveStatus"
import { NumericSettingField } from "./NumericSettingField"
import { CollapsiblePanelCard, SettingRow, SettingsCard } from "./SettingsCard"
import { SettingsState } from "./SettingsLine"
import { ToggleField } from "./ToggleField"

const nothing = () => {}
const quiet = {
  hasFailed: false,
  isUnconfirmed: false,
  isWaiting: false,
  unconfirmed: {
    text: "Das Gerät hat deine Änderung noch nicht bestätigt",
    discard: "Änderungen verwerfen",
  },
  onRetry: nothing,
  onDiscard: nothing,
}
const target = { name: "target", min: 500, max: 5000, step: 10, unit: "ppm", onChange: nothing }

export const previews = {
  "Number settings": (
    <div className="grid max-w-xl grid-cols-2 gap-3 sm:grid-cols-4">
      <NumericSettingField {...target} label="Known" value={800} />
      <NumericSettingField {...target} label="Not reported" value={undefined} />
      <NumericSettingField {...target} label="Being saved" value={800} disabled />
      <NumericSettingField {...target} label="Negative only" min={-500} max={-50} value={-120} />
    </div>
  ),
  Switches: (
    <div className="max-w-xs">
      {[true, false, undefined].map((checked) => (
        <ToggleField
          key={String(checked)}
          name="mode"
          label={`Reported as ${checked ?? "nothing yet"}`}
          checked={checked}
          onChange={nothing}
        />
      ))}
    </div>
  ),
  "Cards on a phone, with long names": (
    <div className="w-[366px] space-y-3">
      <SettingsCard title="Wiederaufnahme der Begasung nach dem Lüften" tag="alle nötig">
        <SettingRow
          label="Kleinste Lüfterdrehzahl während der Begasung"
          action={
            <ToggleField name="speed" label="" ariaLabel="Speed" checked onChange={nothing} />
          }
        >
          <NumericSettingField {...target} label="Speed" value={4200} layout="inline" />
        </SettingRow>
      </SettingsCard>
      <CollapsiblePanelCard title="Kalibrierung" defaultOpen>
        <p className="text-sm">…</p>
      </CollapsiblePanelCard>
    </div>
  ),
  "Saving by itself": (
    <div className="flex flex-wrap gap-6">
      {(["pending", "saving", "saved", "error"] as const).map((status) => (
        <AutoSaveStatus key={status} status={status} />
      ))}
    </div>
  ),
  "News about settings, on a phone": (
    <div className="w-[336px] space-y-3 *:w-full">
      {(["isUnread", "hasFailed", "isUnconfirmed", "isOutdated", "isWaiting"] as const).map(
        (news) => (
          <div key={news} className="flex">
            <SettingsState {...quiet} {...{ [news]: true }} />
          </div>
        ),
      )}
    </div>
  ),
}
