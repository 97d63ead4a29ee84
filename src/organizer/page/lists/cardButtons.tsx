import { Trash2 } from "lucide-react"
import { type ComponentProps, useState } from "react"
import { Button, ConfirmDialog } from "@/core/ui"
import { useTranslation } from "@/i18n"

type IconButtonProps = Omit<ComponentProps<typeof Button>, "aria-label"> & { label: string }

export function IconButton({ label, ...rest }: IconButtonProps) {
  return <Button variant="ghost" size="icon" aria-label={label} title={label} {...rest} />
}

interface DeleteButtonProps {
  testId: string
  label: string
  /** What is deleted: a neighbour's button is easily pressed. */
  name: string
  /** The promise is broken when nothing was deleted. */
  onDelete: () => Promise<unknown>
}

export function DeleteButton({ testId, label, name, onDelete }: DeleteButtonProps) {
  const { t } = useTranslation()
  // Drawn from the first press on: a question for each card would hold up the whole list.
  const [isAsking, setAsking] = useState<boolean>()
  return (
    <>
      <IconButton data-testid={testId} label={label} onClick={() => setAsking(true)}>
        <Trash2 aria-hidden />
      </IconButton>
      {isAsking !== undefined && (
        <ConfirmDialog
          destructive
          open={isAsking}
          onOpenChange={setAsking}
          title={t("organizer.timeline_delete_confirm")}
          description={<span className="line-clamp-3 wrap-anywhere">{name}</span>}
          confirmLabel={t("organizer.timeline_action_delete")}
          cancelLabel={t("organizer.timeline_action_cancel")}
          onConfirm={onDelete}
          failureText={null}
        />
      )}
    </>
  )
}
