import { type ReactNode, useState } from "react"
import { Button, Input, Textarea } from "@/core/ui"
import { type TextKey, useTranslation } from "@/i18n"
import type { OrganizerItemKind } from "@/organizer/data/records"
import type { TeamPayload } from "@/organizer/team/sync"
import { differingTeamFields, formatTeamField, type TeamField } from "./model/fields"
import { firstPicks, type MergePick, mergePayloads } from "./model/merge"

interface TeamMergeEditorProps {
  kind: OrganizerItemKind
  server: TeamPayload | null
  incoming: TeamPayload | null
  /** `incoming` is this device's, and not another phone's. */
  isFromHere: boolean
  busy: boolean
  onPicked: () => void
  onSave: (merged: TeamPayload) => void
  onCancel: () => void
}

export function TeamMergeEditor(props: TeamMergeEditorProps) {
  const { kind, server, incoming, isFromHere, busy, onSave, onCancel } = props
  const { t } = useTranslation()
  const fields = differingTeamFields(kind, server, incoming)
  const [picks, setPicks] = useState(() => firstPicks(fields, incoming))
  const [isMissing, setMissing] = useState(false)

  function save() {
    const merged = mergePayloads(server, incoming, picks)
    setMissing(!merged)
    if (merged) onSave(merged)
  }

  return (
    <div data-testid="team-merge-editor" className="grid gap-4 border-t pt-3">
      <h4 className="font-medium">{t("organizer.team.merge_title")}</h4>
      {fields.map((field) => (
        <FieldChoice
          key={field.key}
          field={field}
          server={server}
          incoming={incoming}
          isFromHere={isFromHere}
          pick={picks[field.key] ?? { choice: "incoming", text: "" }}
          onPick={(pick) => {
            setPicks({ ...picks, [field.key]: pick })
            props.onPicked()
          }}
        />
      ))}
      {isMissing && (
        <p role="alert" data-testid="team-merge-error" className="text-sm text-destructive">
          {t("organizer.team.merge_error")}
        </p>
      )}
      <div className="flex flex-wrap gap-2">
        <Button data-testid="team-merge-save" disabled={busy} onClick={save}>
          {t("organizer.team.merge_save")}
        </Button>
        <Button variant="outline" onClick={onCancel}>
          {t("organizer.local.cancel")}
        </Button>
      </div>
    </div>
  )
}

interface FieldChoiceProps
  extends Pick<TeamMergeEditorProps, "server" | "incoming" | "isFromHere"> {
  field: TeamField
  pick: MergePick
  onPick: (pick: MergePick) => void
}

function FieldChoice(props: FieldChoiceProps) {
  const { field, server, incoming, isFromHere, pick, onPick } = props
  const { t, i18n } = useTranslation()
  const { key, display } = field
  const isText = display === "text" || display === "long"
  const box = {
    "data-testid": `team-merge-${key}-text`,
    "aria-label": t("organizer.team.merge_edit"),
    value: pick.text,
    onFocus: () => onPick({ ...pick, choice: "custom" }),
    onChange: ({ target }: { target: { value: string } }) =>
      onPick({ choice: "custom", text: target.value }),
  }
  const choice = (name: MergePick["choice"], text: ReactNode) => (
    <label className="flex min-h-11 cursor-pointer items-center gap-3 text-sm">
      <input
        type="radio"
        name={`team-merge-${key}`}
        data-testid={`team-merge-${key}-${name}`}
        checked={pick.choice === name}
        onChange={() => onPick({ ...pick, choice: name })}
        className="size-5 shrink-0 accent-primary"
      />
      <span className="whitespace-pre-line wrap-anywhere">{text}</span>
    </label>
  )
  const version = (label: TextKey, payload: TeamPayload | null) =>
    `${t(label)}: ${formatTeamField(t, field, payload, i18n.language)}`

  return (
    <fieldset data-testid={`team-merge-field-${key}`} className="grid gap-1">
      <legend className="text-label">{t(`organizer.team.field_${key}`)}</legend>
      {choice("server", version("organizer.team.merge_pick_team", server))}
      {choice(
        "incoming",
        version(
          isFromHere ? "organizer.team.merge_pick_mine" : "organizer.team.conflict_other_version",
          incoming,
        ),
      )}
      {isText && (
        <>
          {choice("custom", t("organizer.team.merge_edit"))}
          {display === "long" ? <Textarea rows={3} {...box} /> : <Input {...box} />}
        </>
      )}
    </fieldset>
  )
}
