import { useEffect, useState } from "react"
import { useIsOnline } from "@/controller/commands"
import { useUnsaved } from "@/core/navigation"
import { ReadView, readOf } from "@/core/reads"
import { Button, Input } from "@/core/ui"
import { useTranslation } from "@/i18n"
import {
  type ControllerPreset,
  createPreset,
  deletePreset,
  renamePreset,
  savePresetFromCurrent,
} from "./api"
import { usePresetsContext } from "./context"
import type { PresetState } from "./model/delivery"
import { PresetRow } from "./PresetRow"
import { PreviewBlock } from "./PreviewBlock"
import { SendButton } from "./SendButton"
import { usePresetAction } from "./usePresetAction"
import { usePresetDeliveryState, usePresetsList } from "./usePresets"

export interface PresetsCardProps {
  deviceId: string
  disabled?: boolean
  previewBarOnly?: boolean
  onReturn?(): void
}

export function PresetsCard(props: PresetsCardProps) {
  const { deviceId, disabled = false, previewBarOnly = false, onReturn } = props
  const { preview, setPreview, application, setApplication, busy } = usePresetsContext()
  const online = useIsOnline()
  const list = usePresetsList(deviceId)
  const run = usePresetAction(deviceId, disabled, online)

  const { presets = [], active_preset_id, active_state = "unconfirmed" } = list.data ?? {}
  const delivery = usePresetDeliveryState(deviceId, active_preset_id, active_state, application)
  const isReady = list.isSuccess && !busy && list.isFetchedAfterMount
  const state = isReady ? delivery : "unconfirmed"

  useEffect(() => {
    if (!isReady || !application) return
    if (state === "matched" || active_preset_id !== application.presetId) setApplication(undefined)
  }, [isReady, state, active_preset_id, application, setApplication])

  const controlsDisabled = busy || disabled || !online
  const active = presets.find(({ id }) => id === active_preset_id)

  const previewBlock = preview && (
    <PreviewBlock
      preset={preview}
      deviceId={deviceId}
      asBar={previewBarOnly}
      controlsDisabled={controlsDisabled}
      online={online}
      run={run}
      onReturn={onReturn ?? (() => setPreview(undefined))}
    />
  )
  if (previewBarOnly) return <div data-testid="presets-card">{previewBlock}</div>

  async function remove(preset: ControllerPreset) {
    const done = await run({
      action: "delete",
      needsDevice: false,
      run: () => deletePreset(deviceId, preset.id),
    })
    if (done && preview?.id === preset.id) setPreview(undefined)
  }

  return (
    <div data-testid="presets-card" className="space-y-3">
      {previewBlock}
      {active && (
        <ActiveBanner
          active={active}
          state={state}
          controlsDisabled={controlsDisabled}
          onSave={() =>
            run({
              action: "save",
              needsDevice: true,
              run: () => savePresetFromCurrent(deviceId, active.id),
            })
          }
          onPreview={() => setPreview(active)}
        />
      )}
      <ReadView inline read={readOf(list)} empty={null}>
        {() => null}
      </ReadView>
      <ul className="divide-y">
        {presets.map((preset) => (
          <PresetRow
            key={preset.id}
            preset={preset}
            state={state}
            canDelete={presets.length > 1 && !preset.is_default}
            busy={busy || disabled}
            selected={preview?.id === preset.id}
            onPreview={() => setPreview(preset)}
            onRename={(name) =>
              run({
                action: "rename",
                needsDevice: false,
                run: () => renamePreset(deviceId, preset.id, name),
              })
            }
            onDelete={() => remove(preset)}
          />
        ))}
      </ul>
      <NewPreset
        // The controller still reports what it did before the preset that was just applied.
        disabled={controlsDisabled || delivery === "pending"}
        onCreate={(name) =>
          run({ action: "create", needsDevice: true, run: () => createPreset(deviceId, name) })
        }
      />
    </div>
  )
}

interface ActiveBannerProps {
  active: ControllerPreset
  state: PresetState
  controlsDisabled: boolean
  onSave(): Promise<unknown>
  onPreview(): void
}

function ActiveBanner({ active, state, controlsDisabled, onSave, onPreview }: ActiveBannerProps) {
  const { t } = useTranslation()
  const modified = state === "modified"
  if (!modified && state !== "unconfirmed" && state !== "failed") return null
  return (
    <div
      data-testid={modified ? "presets-modified" : "presets-unconfirmed"}
      className="flex flex-wrap items-center gap-2 rounded-xl bg-muted px-3 py-2"
    >
      <span className="min-w-0 flex-1 basis-40 text-sm break-words">
        {modified
          ? t("velkor_fan.general.preset_modified", "{{name}} (modified)", { name: active.name })
          : `${active.name}: ${t("velkor_fan.general.preset_unconfirmed", "Not confirmed")}`}
      </span>
      <SendButton
        variant="outline"
        data-testid="presets-save-current"
        // Until it has taken the preset, the controller still reports what it did before.
        disabled={controlsDisabled || !modified}
        onClick={onSave}
      >
        {t("velkor_fan.general.preset_save_into", "Save into preset")}
      </SendButton>
      <Button
        variant="ghost"
        data-testid="presets-discard"
        disabled={controlsDisabled || !active.payload}
        onClick={onPreview}
      >
        {t("velkor_fan.general.preset_preview", "Preview")}
      </Button>
    </div>
  )
}

interface NewPresetProps {
  disabled: boolean
  onCreate(name: string): Promise<boolean>
}

function NewPreset({ disabled, onCreate }: NewPresetProps) {
  const { t } = useTranslation()
  const [typed, setTyped] = useState("")
  const name = typed.trim()
  useUnsaved(name !== "")
  const label = t("velkor_fan.general.preset_new_name", "New preset name")
  return (
    <form onSubmit={(event) => event.preventDefault()} className="flex flex-wrap gap-2">
      <Input
        className="h-11 flex-1 basis-40"
        placeholder={label}
        aria-label={label}
        value={typed}
        onChange={(event) => setTyped(event.target.value)}
      />
      <SendButton
        type="submit"
        variant="secondary"
        data-testid="presets-create"
        disabled={disabled || name === ""}
        onClick={async () => {
          if (await onCreate(name)) setTyped("")
        }}
      >
        {t("velkor_fan.general.preset_create", "Create preset")}
      </SendButton>
    </form>
  )
}
