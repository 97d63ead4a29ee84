import { type FormEvent, type ReactNode, useState } from "react"
import { useUnsaved } from "@/core/navigation"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  Spinner,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import { SavingContext } from "./Field"

interface ItemDialogProps {
  open: boolean
  /** Called once nothing typed is in the way. */
  onClose: () => void
  /** Closing asks first. */
  hasText: boolean
  icon: ReactNode
  title: string
  children: ReactNode
  canSubmit?: boolean
  isSubmitting: boolean
  /** Until it is done, nothing more can be written. */
  onSubmit: (form: HTMLFormElement) => Promise<unknown>
  testId?: string
  submitTestId: string
}

/** Writes down one thing. It stays open, with its texts, until they are saved or given up. */
export function ItemDialog(props: ItemDialogProps) {
  const { open, onClose, hasText, testId } = props
  const askToClose = useUnsaved(open && hasText)
  const requestClose = () => askToClose(onClose)

  return (
    <Dialog open={open} onOpenChange={(next) => !next && requestClose()}>
      <DialogContent data-testid={testId}>
        <ItemForm {...props} onCancel={requestClose} />
      </DialogContent>
    </Dialog>
  )
}

/** Of one opening: what is saved after the dialog was closed doesn't lock the next one. */
function ItemForm(props: ItemDialogProps & { onCancel: () => void }) {
  const { open, icon, title, children, canSubmit = true, onCancel } = props
  const { isSubmitting, onSubmit, submitTestId } = props
  const { t } = useTranslation()
  const [isSaving, setSaving] = useState(false)

  async function submit(event: FormEvent<HTMLFormElement>) {
    event.preventDefault()
    if (!open || !canSubmit || isSubmitting) return
    setSaving(true)
    try {
      await onSubmit(event.currentTarget)
    } catch {
      // The caller has told so; what was typed stays for another try.
    }
    setSaving(false)
  }

  return (
    <form noValidate onSubmit={submit} className="grid min-w-0 gap-5">
      <DialogHeader>
        <DialogTitle className="flex items-center gap-2 pr-8 [&_svg]:size-5 [&_svg]:text-leaf">
          {icon}
          {title}
        </DialogTitle>
        <DialogDescription className="sr-only">{title}</DialogDescription>
      </DialogHeader>
      <SavingContext value={isSaving}>{children}</SavingContext>
      <DialogFooter>
        <Button type="button" variant="outline" onClick={onCancel}>
          {t("settings.cancel")}
        </Button>
        <Button type="submit" data-testid={submitTestId} disabled={!canSubmit || isSubmitting}>
          {isSubmitting && <Spinner className="text-current" />}
          {t("organizer.create_submit")}
        </Button>
      </DialogFooter>
    </form>
  )
}
