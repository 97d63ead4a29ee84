/*
 * Shows what a preset holds for one tab by feeding its payload into display cards. The CO₂, fan
 * and light cards get what `pickValidFields` picks for their schema, while the exits and general
 * previews take the whole payload. The overview tab is excluded by type, as it has no view here.
 */
import type { ReactNode } from "react"
import { Co2Cards, FanCards } from "@/controller/climate"
import type { ControllerVariant } from "@/controller/commands"
import { ExitsPreview } from "@/controller/exitSettings"
import { co2ReportedSchema, fanReportedSchema, lightReportedSchema } from "@/controller/fields"
import { GeneralPreview } from "@/controller/general"
import { LightCards } from "@/controller/light"
import { type DashboardTabId, pickValidFields } from "@/controller/panel"
import type { ControllerPreset } from "@/controller/presets"

interface PresetPreviewProps {
  tab: Exclude<DashboardTabId, "overview">
  preset: ControllerPreset
  variant: ControllerVariant | undefined
}

/**
 * With an empty `onChange`, even a card that called it while disabled would change nothing.
 */
const readOnly = { disabled: true, onChange: () => {} }

/** The live tabs' own cards with the preset's values: nothing here can be changed or sent. */
export function PresetPreview({ tab, preset, variant }: PresetPreviewProps) {
  const payload = preset.payload ?? {}
  // These are functions rather than elements, so fields are picked and cards created for the
  // chosen tab alone.
  const views: Record<typeof tab, () => ReactNode> = {
    co2: () => (
      <Co2Cards {...readOnly} values={pickValidFields(payload, co2ReportedSchema.shape)} />
    ),
    fan: () => (
      <FanCards {...readOnly} values={pickValidFields(payload, fanReportedSchema.shape)} />
    ),
    light: () => (
      <LightCards {...readOnly} values={pickValidFields(payload, lightReportedSchema.shape)} />
    ),
    exits: () => <ExitsPreview payload={payload} variant={variant} />,
    general: () => <GeneralPreview payload={payload} />,
  }
  return (
    <div data-testid={`preset-preview-${tab}`} className="space-y-3">
      {views[tab]()}
    </div>
  )
}
