import type { NodeProps } from "@xyflow/react"
import { House, Inbox } from "lucide-react"
import { memo } from "react"
import { useDrawablePhoto } from "@/areas/stage"
import { cn } from "@/core/ui"
import type { RoomNodeType } from "../model/canvasNodes"

export const RoomNode = memo(function RoomNode({ data, selected }: NodeProps<RoomNodeType>) {
  const { name, backgroundImage, isEmpty, emptyMessage } = data
  const { photo, onPhotoError } = useDrawablePhoto(backgroundImage)
  return (
    <div
      className={cn(
        "plan-floor relative size-full overflow-hidden rounded-3xl",
        "border-2 transition-colors hover:border-ring/50 [&>*]:pointer-events-none",
        selected && "border-ring/50",
      )}
    >
      {photo ? (
        <>
          <img
            src={photo}
            alt=""
            data-testid="room-node-background-image"
            onError={onPhotoError}
            className="absolute inset-0 size-full object-cover opacity-90"
          />
          <div className="absolute inset-0 bg-black/45" />
        </>
      ) : (
        <>
          <svg aria-hidden className="absolute inset-0 size-full">
            <pattern id="plan-editor-floor" width="64" height="64" patternUnits="userSpaceOnUse">
              <path d="M64 0H0V64" className="plan-tile" />
            </pattern>
            <rect width="100%" height="100%" fill="url(#plan-editor-floor)" />
          </svg>
          <p className="absolute top-4 left-5 flex items-center gap-2 text-lg font-semibold opacity-70">
            <House aria-hidden className="size-5" />
            {name}
          </p>
        </>
      )}
      {isEmpty && !photo && emptyMessage && (
        <p className="absolute inset-0 m-auto flex h-fit max-w-md flex-col items-center gap-3 p-6 text-center text-balance text-muted-foreground">
          <Inbox aria-hidden className="size-10" strokeWidth={1.5} />
          {emptyMessage}
        </p>
      )}
    </div>
  )
})
