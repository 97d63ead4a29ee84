import { type FormEvent, useState } from "react"
import { Button, Dialog, DialogContent, DialogTitle, Input } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface RenameConversationDialogProps {
  isOpen: boolean
  currentTitle: string
  onSave: (title: string) => void
  onCancel: () => void
}

export function RenameConversationDialog(props: RenameConversationDialogProps) {
  const { t } = useTranslation()
  return (
    <Dialog open={props.isOpen} onOpenChange={(open) => !open && props.onCancel()}>
      <DialogContent data-testid="chat-rename-dialog" aria-describedby={undefined}>
        <DialogTitle>{t("ai_chat.rename_conversation")}</DialogTitle>
        <RenameForm {...props} />
      </DialogContent>
    </Dialog>
  )
}

/** Begins anew with each opening. */
function RenameForm({ currentTitle, onSave, onCancel }: RenameConversationDialogProps) {
  const { t } = useTranslation()
  const [title, setTitle] = useState(currentTitle)
  const canSave = title.trim() !== "" && title.trim() !== currentTitle.trim()
  const submit = (event: FormEvent) => {
    event.preventDefault()
    if (canSave) onSave(title.trim())
  }
  return (
    <form onSubmit={submit} className="space-y-4">
      <Input
        autoFocus
        maxLength={200}
        value={title}
        aria-label={t("ai_chat.new_title")}
        data-testid="chat-rename-dialog-input"
        onChange={(event) => setTitle(event.target.value)}
      />
      <div className="flex justify-end gap-2">
        <Button
          type="button"
          variant="outline"
          data-testid="chat-rename-dialog-cancel"
          onClick={onCancel}
        >
          {t("ai_chat.cancel")}
        </Button>
        <Button type="submit" disabled={!canSave} data-testid="chat-rename-dialog-save">
          {t("ai_chat.save")}
        </Button>
      </div>
    </form>
  )
}
