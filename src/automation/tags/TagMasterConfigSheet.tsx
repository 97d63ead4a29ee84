import { type Dispatch, type SetStateAction, useState } from "react"
import { NotificationConfigBox, shownLevel } from "@/automation/notificationPolicy"
import { useUnsaved } from "@/core/navigation"
import {
  getTagCategory,
  TagMasterMembersList,
  type TagRecord,
  useDeleteTagMutation,
  useUpdateTagMutation,
} from "@/core/tags"
import { Button, Input, Label, Panel, Spinner, Textarea } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { AutomationConfigBox } from "./AutomationConfigBox"
import { CategoryDot } from "./CategoryDot"
import { DeviceMasterSelect } from "./DeviceMasterSelect"
import { draftOf, type MasterDraft, updateOf } from "./model/masterDraft"

interface TagMasterConfigSheetProps {
  tag: TagRecord
  open: boolean
  onClose: () => void
}

export function TagMasterConfigSheet({ tag, open, onClose }: TagMasterConfigSheetProps) {
  const { t } = useTranslation()
  const [draft, setDraft] = useState(() => draftOf(tag))
  const [opened] = useState(draft)
  // The save button lies far below what was changed: who closes here may believe it saved.
  const askToClose = useUnsaved(open && contentOf(draft) !== contentOf(opened))
  return (
    <Panel
      open={open}
      onOpenChange={(next) => !next && askToClose(onClose)}
      data-testid="master-config-sheet"
      title={
        <span className="flex items-center gap-2">
          <CategoryDot color={getTagCategory(tag.category)?.color} />
          {t("tags.config.title", "Configurar grupo")}
        </span>
      }
    >
      <div className="space-y-6">
        <MasterForm tag={tag} draft={draft} onDraft={setDraft} onSaved={onClose} />
        <section className="space-y-2">
          <h3 className="text-label text-muted-foreground">
            {t("tags.config.connected", "Conectado a")}
          </h3>
          <TagMasterMembersList tagId={tag.tag_id} />
        </section>
        <DeleteMaster tagId={tag.tag_id} onDeleted={onClose} />
      </div>
    </Panel>
  )
}

/** For comparing; a level that the form itself replaces is no change of the user's. */
function contentOf({ notif_config: notif, ...draft }: MasterDraft): string {
  return JSON.stringify([draft, notif && { ...notif, level: shownLevel(notif.level) }])
}

interface MasterFormProps {
  tag: TagRecord
  draft: MasterDraft
  onDraft: Dispatch<SetStateAction<MasterDraft>>
  onSaved: () => void
}

function MasterForm({ tag, draft, onDraft, onSaved }: MasterFormProps) {
  const { t } = useTranslation()
  const [stored] = useState(tag)
  const update = useUpdateTagMutation()
  const payload = updateOf(stored, draft)
  // A number counts once its field is left, which pressing the button does: it must be pressable.
  const [isTypingNumber, setTypingNumber] = useState(false)
  const change = (members: Partial<MasterDraft>) => onDraft((now) => ({ ...now, ...members }))

  return (
    <form
      className="space-y-4"
      onInput={({ target }) =>
        setTypingNumber(target instanceof HTMLInputElement && target.inputMode === "numeric")
      }
      onBlur={() => setTypingNumber(false)}
      onSubmit={(event) => {
        event.preventDefault()
        if (!payload || update.isPending) return
        update.mutate({ tagId: tag.tag_id, payload }, { onSuccess: onSaved })
      }}
    >
      <div className="space-y-2">
        <Label htmlFor="master-config-name">{t("tags.config.name", "Nombre")}</Label>
        <Input
          id="master-config-name"
          data-testid="master-config-name"
          autoComplete="off"
          value={draft.name}
          onChange={(event) => change({ name: event.target.value })}
        />
      </div>
      <div className="space-y-2">
        <Label htmlFor="master-config-desc">{t("tags.config.description", "Descripción")}</Label>
        <Textarea
          id="master-config-desc"
          data-testid="master-config-desc"
          rows={2}
          className="min-h-0"
          value={draft.description}
          onChange={(event) => change({ description: event.target.value })}
        />
      </div>
      <CategorySettings draft={draft} onChange={change} />
      {update.isError && (
        <p role="alert" className="text-sm text-destructive">
          {t("tags.config.save_failed")}
        </p>
      )}
      <Button
        type="submit"
        data-testid="master-config-save"
        className="w-full"
        disabled={!(payload || isTypingNumber) || update.isPending}
      >
        {update.isPending && <Spinner className="text-current" />}
        {t("tags.config.save", "Guardar")}
      </Button>
    </form>
  )
}

interface CategorySettingsProps {
  draft: MasterDraft
  onChange: (members: Partial<MasterDraft>) => void
}

function CategorySettings({ draft, onChange }: CategorySettingsProps) {
  const { notif_config: notif, device_config: device, automation_config: automation } = draft
  if (!notif && !device && !automation) return null
  return (
    <div className="border-t pt-4">
      {notif && (
        <NotificationConfigBox
          value={notif}
          onChange={(notif_config) => onChange({ notif_config })}
        />
      )}
      {device && (
        <DeviceMasterSelect
          value={device}
          onChange={(device_config) => onChange({ device_config })}
        />
      )}
      {automation && (
        <AutomationConfigBox
          value={automation}
          onChange={(automation_config) => onChange({ automation_config })}
        />
      )}
    </div>
  )
}

function DeleteMaster({ tagId, onDeleted }: { tagId: string; onDeleted: () => void }) {
  const { t } = useTranslation()
  const [isAsking, setAsking] = useState(false)
  const remove = useDeleteTagMutation()

  if (!isAsking) {
    return (
      <Button
        variant="destructive"
        data-testid="master-config-delete"
        onClick={() => setAsking(true)}
      >
        {t("tags.config.delete", "Eliminar")}
      </Button>
    )
  }
  return (
    <div className="space-y-2">
      <div className="flex flex-wrap items-center justify-end gap-2">
        <p className="mr-auto text-sm">
          {t("tags.config.delete_confirm", "¿Eliminar este grupo?")}
        </p>
        <Button variant="outline" onClick={() => setAsking(false)}>
          {t("tags.cancel", "Cancelar")}
        </Button>
        <Button
          variant="destructive"
          data-testid="master-config-delete-confirm"
          disabled={remove.isPending}
          onClick={() => remove.mutate(tagId, { onSuccess: onDeleted })}
        >
          {t("tags.config.delete", "Eliminar")}
        </Button>
      </div>
      {remove.isError && (
        <p role="alert" className="text-right text-sm text-destructive">
          {t("tags.config.delete_failed")}
        </p>
      )}
    </div>
  )
}
