import type { NodeProps } from "@xyflow/react"
import { type CSSProperties, memo } from "react"
import { decorationIconPath } from "@/areas/catalogue"
import { IMAGE_DECORATION_ID } from "@/areas/stage"
import { cn } from "@/core/ui"
import type { DecorationNodeType } from "../model/canvasNodes"

export const DecorationNode = memo(function DecorationNode({
  data,
  selected,
}: NodeProps<DecorationNodeType>) {
  const { decorationId, icon, label, rotation, scale, imageUrl, opacity = 1, onSelect } = data
  const isImage = icon === IMAGE_DECORATION_ID && imageUrl
  return (
    <button
      type="button"
      data-testid="room-decoration-node"
      data-decoration-id={decorationId}
      aria-label={label || icon}
      aria-pressed={selected}
      className={cn("plan-thing plan-decoration", selected && "plan-chosen")}
      style={{ "--scale": scale, "--turn": `${rotation}deg` } as CSSProperties}
      onClick={(event) => {
        event.stopPropagation()
        onSelect?.(decorationId, event.shiftKey)
      }}
    >
      <img
        src={isImage ? imageUrl : decorationIconPath(icon)}
        alt=""
        draggable={false}
        className={cn("object-contain", isImage ? "max-h-[72px] max-w-[72px]" : "size-16")}
        style={{ opacity }}
      />
    </button>
  )
})
