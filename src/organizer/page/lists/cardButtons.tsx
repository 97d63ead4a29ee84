import { Trash2 } from "lucide-react"
import { type ComponentProps, type MouseEvent, useState } from "react"
import { Button } from "@/core/ui"

type IconButtonProps = Omit<ComponentProps<typeof Button>, "aria-label"> & { label: string }

export function IconButton({ label, ...rest }: IconButtonProps) {
  return <Button variant="ghost" size="icon" aria-label={label} title={label} {...rest} />
}

interface DeleteButtonProps {
  testId: string
  label: string
  /** The promise is broken when nothing was deleted. */
  onDelete: () => Promise<unknown>
}

export function DeleteButton({ testId, label, onDelete }: DeleteButtonProps) {
  const [isDeleting, setDeleting] = useState(false)

  async function press({ detail: pressesInARow }: MouseEvent) {
    // The next card has moved up under the finger, and nobody meant that one.
    if (pressesInARow > 1) return
    setDeleting(true)
    await onDelete().catch(() => setDeleting(false))
  }

  return (
    <IconButton
      data-testid={testId}
      label={label}
      disabled={isDeleting}
      onClick={(event) => void press(event)}
    >
      <Trash2 aria-hidden />
    </IconButton>
  )
}
