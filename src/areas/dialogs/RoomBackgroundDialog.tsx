import { ImagePlus } from "lucide-react"
import { useEffect, useRef, useState } from "react"
import { toast } from "sonner"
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

interface RoomBackgroundDialogProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  roomName: string
  backgroundImage: string | null
  /** Answer whether the photo was written; the dialog closes then. */
  onSubmit: (file: File) => Promise<boolean>
  onRemove: () => Promise<boolean>
  isPending?: boolean
}

export function RoomBackgroundDialog({ open, onOpenChange, ...form }: RoomBackgroundDialogProps) {
  return (
    <Dialog open={open} onOpenChange={onOpenChange}>
      <DialogContent data-testid="room-background-dialog">
        <RoomBackgroundForm {...form} onClose={() => onOpenChange(false)} />
      </DialogContent>
    </Dialog>
  )
}

type RoomBackgroundFormProps = Omit<RoomBackgroundDialogProps, "open" | "onOpenChange"> & {
  onClose: () => void
}

function RoomBackgroundForm({
  roomName,
  backgroundImage,
  onSubmit,
  onRemove,
  isPending = false,
  onClose,
}: RoomBackgroundFormProps) {
  const { t } = useTranslation()
  const input = useRef<HTMLInputElement>(null)
  const [file, setFile] = useState<File | null>(null)
  const chosen = useObjectUrl(file)
  const [isBroken, setIsBroken] = useState(false)
  const picture = chosen ?? backgroundImage
  const closeWhen = async (written: Promise<boolean>) => {
    if (await written) onClose()
  }

  return (
    <>
      <DialogHeader>
        <DialogTitle>{t("rooms.background_photo_title", "Foto de fondo de la sala")}</DialogTitle>
        <DialogDescription>{t("rooms.background_photo_desc")}</DialogDescription>
        <p className="font-medium">{roomName}</p>
      </DialogHeader>
      <input
        ref={input}
        type="file"
        accept="image/*"
        hidden
        data-testid="room-background-file-input"
        onChange={(event) => {
          setFile(event.target.files?.[0] ?? null)
          // Otherwise the same file couldn't be chosen again.
          event.target.value = ""
        }}
      />
      <div className="flex aspect-video items-center justify-center overflow-hidden rounded-2xl border bg-muted">
        {picture && (chosen || !isBroken) ? (
          <img
            src={picture}
            alt={t("rooms.background_photo_current")}
            data-testid="room-background-preview"
            onError={() => {
              if (!chosen) return setIsBroken(true)
              setFile(null)
              toast.error(t("rooms.background_photo_unreadable"))
            }}
            className="size-full object-cover"
          />
        ) : (
          <p
            data-testid="room-background-empty"
            className="px-6 text-center text-sm text-muted-foreground"
          >
            {t(picture ? "rooms.background_photo_unreadable" : "rooms.background_photo_empty")}
          </p>
        )}
      </div>
      <div className="flex min-w-0 items-center gap-3">
        <Button
          type="button"
          variant="secondary"
          disabled={isPending}
          data-testid="room-background-select"
          onClick={() => input.current?.click()}
        >
          <ImagePlus aria-hidden />
          {picture
            ? t("rooms.background_photo_change", "Cambiar foto")
            : t("rooms.background_photo_choose", "Elegir foto")}
        </Button>
        <span
          data-testid="room-background-selected-name"
          className="truncate text-sm text-muted-foreground"
        >
          {file?.name ?? t("rooms.background_photo_picker_hint", "PNG, JPG o WebP")}
        </span>
      </div>
      <DialogFooter>
        <Button type="button" variant="outline" disabled={isPending} onClick={onClose}>
          {t("rooms.rename_cancel", "Cancelar")}
        </Button>
        {backgroundImage && (
          <Button
            type="button"
            variant="destructive"
            disabled={isPending}
            data-testid="room-background-remove"
            onClick={() => closeWhen(onRemove())}
          >
            {t("rooms.background_photo_remove", "Eliminar foto")}
          </Button>
        )}
        <Button
          type="button"
          disabled={isPending || !file}
          data-testid="room-background-submit"
          onClick={() => file && closeWhen(onSubmit(file))}
        >
          {isPending && <Spinner className="text-current" />}
          {t("rooms.background_photo_save", "Guardar foto")}
        </Button>
      </DialogFooter>
    </>
  )
}

function useObjectUrl(file: File | null): string | null {
  const [url, setUrl] = useState<string | null>(null)
  useEffect(() => {
    if (!file) return
    const created = URL.createObjectURL(file)
    setUrl(created)
    return () => {
      URL.revokeObjectURL(created)
      setUrl(null)
    }
  }, [file])
  return url
}
