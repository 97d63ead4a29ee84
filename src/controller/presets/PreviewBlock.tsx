import { toast } from "sonner"
import { findDirtyTab } from "@/controller/departure"
import { recordActivity } from "@/core/activity"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { applyPreset, type ControllerPreset } from "./api"
import { usePresetsContext } from "./context"
import { presetActivityEvents } from "./model/activityEvents"
import { SendButton } from "./SendButton"
import type { usePresetAction } from "./usePresetAction"

interface PreviewBlockProps {
  preset: ControllerPreset
  deviceId: string
  asBar: boolean
  controlsDisabled: boolean
  online: boolean
  run: ReturnType<typeof usePresetAction>
  onReturn(): void
}

export function PreviewBlock(props: PreviewBlockProps) {
  const { preset, deviceId, asBar, controlsDisabled, online, run, onReturn } = props
  const { t } = useTranslation()
  const { setPreview, setApplication, busy } = usePresetsContext()

  async function apply() {
    const { payload } = preset
    if (!payload) return
    const dirty = findDirtyTab(deviceId)
    if (dirty) {
      const advice = t(
        "velkor_fan.general.preset_local_draft",
        "Save or discard your device edits before applying a preset.",
      )
      toast.error(`${t(`velkor_fan.tabs.${dirty}`)}: ${advice}`)
      return
    }
    const done = await run({
      action: "apply",
      needsDevice: true,
      async run() {
        await recordActivity(presetActivityEvents(payload, deviceId))
        const commandIds = await applyPreset(deviceId, preset.id, payload)
        setApplication({ presetId: preset.id, presetName: preset.name, commandIds })
      },
    })
    if (done) setPreview((shown) => (shown?.id === preset.id ? undefined : shown))
  }

  return (
    <div
      role={asBar ? "status" : undefined}
      className="flex flex-wrap items-center gap-2 rounded-2xl border border-primary/40 bg-accent px-4 py-2 text-accent-foreground"
    >
      <div className="min-w-0 flex-1 basis-44">
        <p className="font-medium break-words">
          {t("velkor_fan.general.preset_preview_name", "Preview: {{name}}", { name: preset.name })}
        </p>
        {asBar && (
          <p className="text-xs">
            {t(
              "velkor_fan.general.preset_preview_readonly",
              "Read only — sensor readings remain live",
            )}
          </p>
        )}
      </div>
      <div className="ml-auto flex gap-2">
        <Button variant="outline" disabled={busy} onClick={onReturn}>
          {t("velkor_fan.general.preset_return_device", "Return to device")}
        </Button>
        <SendButton
          data-testid="preset-apply-selected"
          disabled={controlsDisabled || !preset.payload}
          title={online ? undefined : t("velkor_fan.general.preset_offline", "Device offline")}
          onClick={apply}
        >
          {t("velkor_fan.general.preset_apply", "Apply")}
        </SendButton>
      </div>
    </div>
  )
}
