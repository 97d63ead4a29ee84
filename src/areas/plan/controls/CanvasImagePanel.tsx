/*
 * Offers one large button that opens the browser's file chooser and hands the picked image to
 * `onUpload`. The real file input is hidden and clicked through a ref, so the button can be styled
 * freely and show a spinner while the upload runs.
 */
import { ImagePlus } from "lucide-react"
import { useRef, useState } from "react"
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface CanvasImagePanelProps {
  onUpload: (file: File) => Promise<void>
}

export function CanvasImagePanel({ onUpload }: CanvasImagePanelProps) {
  const { t } = useTranslation()
  const chooser = useRef<HTMLInputElement>(null)
  const [isUploading, setIsUploading] = useState(false)

  const upload = async (input: HTMLInputElement) => {
    // Has to be read before the reset below, which empties the input's file list. Only the first
    // file counts.
    const file = input.files?.[0]
    // Otherwise the same file couldn't be chosen again.
    input.value = ""
    if (!file) return
    // Disables the button until `onUpload` settles, so a second upload can't be started from it
    // meanwhile. The flag is lowered only when the promise resolves, so `onUpload` is expected to
    // deal with its own failures.
    setIsUploading(true)
    await onUpload(file)
    setIsUploading(false)
  }
  return (
    <div data-testid="canvas-panel-img" className="p-3">
      <button
        type="button"
        data-testid="toolbar-upload-image"
        disabled={isUploading}
        className="flex min-h-24 w-full flex-col items-center justify-center gap-2 rounded-xl border-2 border-dashed border-input text-sm font-medium transition-colors hover:border-ring hover:bg-accent disabled:opacity-60"
        onClick={() => chooser.current?.click()}
      >
        {isUploading ? <Spinner /> : <ImagePlus aria-hidden className="size-6" />}
        {t("rooms.toolbar_upload_image", "+img")}
      </button>
      <input
        ref={chooser}
        type="file"
        accept="image/*"
        hidden
        data-testid="toolbar-file-input"
        onChange={(event) => upload(event.currentTarget)}
      />
    </div>
  )
}
