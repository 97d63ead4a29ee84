import { Pencil, X } from "lucide-react"
import { type Ref, useLayoutEffect, useRef, useState } from "react"
import { useEscapeKey } from "@/controller/panel"
import { useUnsaved } from "@/core/navigation"
import { Badge, Button, ConfirmDialog, cn, InfoPopover, Input } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { ControllerPreset } from "./api"
import type { PresetState } from "./model/delivery"
import { SendButton } from "./SendButton"
import { useIgnoredFieldLabel } from "./useIgnoredFieldLabel"

const STATE_LABELS: Record<PresetState, [TextKey, string]> = {
  matched: ["velkor_fan.general.preset_in_use", "In use"],
  modified: ["velkor_fan.general.preset_diverged", "Modified"],
  unconfirmed: ["velkor_fan.general.preset_unconfirmed", "Not confirmed"],
  none: ["velkor_fan.general.preset_unconfirmed", "Not confirmed"],
  pending: ["velkor_fan.general.preset_pending", "Request pending"],
  failed: ["velkor_fan.general.preset_delivery_failed", "Request failed — check received settings"],
}

const STATE_COLOURS: Record<PresetState, string> = {
  matched: "bg-accent text-accent-foreground",
  modified: "bg-warn/10 text-warn",
  unconfirmed: "bg-secondary text-secondary-foreground",
  none: "bg-secondary text-secondary-foreground",
  pending: "bg-secondary text-secondary-foreground",
  failed: "bg-danger/10 text-danger",
}

interface PresetRowProps {
  preset: ControllerPreset
  state: PresetState
  canDelete: boolean
  busy: boolean
  selected: boolean
  onPreview(): void
  /** False when the service kept the old name. */
  onRename(name: string): Promise<boolean>
  onDelete(): Promise<void>
}

export function PresetRow(props: PresetRowProps) {
  const [renaming, setRenaming] = useState(false)
  const pencil = useRef<HTMLButtonElement>(null)
  const wasRenaming = useRef(false)
  // The form takes the focus away with it, unless the grower has moved on during a slow rename.
  useLayoutEffect(() => {
    if (wasRenaming.current && document.activeElement === document.body) {
      pencil.current?.focus({ preventScroll: true })
    }
    wasRenaming.current = renaming
  }, [renaming])
  return renaming ? (
    <RenameForm {...props} onClose={() => setRenaming(false)} />
  ) : (
    <PresetLine {...props} pencil={pencil} onEdit={() => setRenaming(true)} />
  )
}

function PresetLine(props: PresetRowProps & { pencil: Ref<HTMLButtonElement>; onEdit(): void }) {
  const { preset, state, canDelete, busy, selected, onPreview, onEdit, onDelete } = props
  const { t } = useTranslation()
  const labelOf = useIgnoredFieldLabel()
  const [isAsking, setAsking] = useState(false)
  const ignored = preset.ignored_fields ?? []
  return (
    <li
      data-preset={preset.id}
      data-active={preset.is_active}
      className="flex flex-wrap items-center gap-x-2 py-1.5"
    >
      <div className="flex min-w-0 flex-1 basis-28 flex-wrap items-center gap-x-2 gap-y-1">
        <span className="min-w-0 font-medium break-words">{preset.name}</span>
        {preset.is_active && (
          <Badge className={cn("whitespace-normal", STATE_COLOURS[state])}>
            {t(...STATE_LABELS[state])}
          </Badge>
        )}
        {ignored.length > 0 && (
          <span data-testid={`preset-ignored-${preset.id}`}>
            <InfoPopover
              title={t("velkor_fan.general.presets_title", "Presets")}
              sections={[
                {
                  label: t("velkor_fan.info.quick_reference", "Quick reference"),
                  content: t(
                    "velkor_fan.general.preset_ignored_fields",
                    "Will not apply: {{fields}}. The original preset is preserved.",
                    { fields: ignored.map(labelOf).join(", ") },
                  ),
                },
              ]}
            />
          </span>
        )}
      </div>
      <div className="ml-auto flex items-center">
        <Button
          variant={selected ? "secondary" : "ghost"}
          className="px-3"
          aria-pressed={selected}
          data-testid={`preset-preview-${preset.id}`}
          disabled={busy || !preset.payload}
          onClick={onPreview}
        >
          {t("velkor_fan.general.preset_preview", "Preview")}
        </Button>
        <Button
          ref={props.pencil}
          variant="ghost"
          size="icon"
          aria-label={t("velkor_fan.general.preset_rename", "Rename")}
          data-testid={`preset-rename-${preset.id}`}
          disabled={busy}
          onClick={onEdit}
        >
          <Pencil aria-hidden="true" />
        </Button>
        {canDelete && (
          <Button
            variant="ghost"
            size="icon"
            aria-label={t("velkor_fan.general.preset_delete", "Delete")}
            data-testid={`preset-delete-${preset.id}`}
            disabled={busy}
            onClick={() => setAsking(true)}
          >
            <X aria-hidden="true" />
          </Button>
        )}
        <ConfirmDialog
          destructive
          open={isAsking}
          onOpenChange={setAsking}
          title={t("rooms.delete_confirm", { name: preset.name })}
          confirmLabel={t("velkor_fan.general.preset_delete", "Delete")}
          cancelLabel={t("velkor_fan.general.cancel", "Cancel")}
          onConfirm={onDelete}
        />
      </div>
    </li>
  )
}

function RenameForm(props: PresetRowProps & { onClose(): void }) {
  const { preset, busy, onRename, onClose } = props
  const { t } = useTranslation()
  const [name, setName] = useState(preset.name)
  useUnsaved(name !== preset.name)
  // Not while something lies above the form, which then takes the key for itself.
  const [hasFocus, setHasFocus] = useState(false)
  useEscapeKey(hasFocus, onClose)
  return (
    <li data-preset={preset.id} onFocus={() => setHasFocus(true)} onBlur={() => setHasFocus(false)}>
      <form
        onSubmit={(event) => event.preventDefault()}
        className="flex flex-wrap items-center gap-2 py-1.5"
      >
        <Input
          autoFocus
          className="h-11 flex-1 basis-40"
          aria-label={t("velkor_fan.general.preset_name", "Preset name")}
          value={name}
          onChange={(event) => setName(event.target.value)}
        />
        <SendButton
          type="submit"
          data-testid={`preset-rename-save-${preset.id}`}
          disabled={busy}
          onClick={async () => {
            if (await onRename(name)) onClose()
          }}
        >
          {t("velkor_fan.general.confirm", "Confirm")}
        </SendButton>
        <Button type="button" variant="outline" onClick={onClose}>
          {t("velkor_fan.general.cancel", "Cancel")}
        </Button>
      </form>
    </li>
  )
}
