import type { LucideIcon } from "lucide-react"
import { cn } from "@/core/ui"

export type DeviceIconStatus = "online" | "offline" | "warning"

export interface DeviceIconProps {
  imageUrl?: string | null
  FallbackIcon: LucideIcon
  /** The record's own status text; any other than the three known adds no tint. */
  status?: DeviceIconStatus | (string & {})
  size?: "sm" | "md" | "lg" | "xl" | "2xl"
  alt?: string
  className?: string
}

const TINTS = new Map([
  ["online", "border-leaf/30 bg-leaf/10 text-leaf"],
  ["offline", "border-border/50 bg-secondary/20 text-muted-foreground"],
  ["warning", "border-warn/30 bg-warn/10 text-warn"],
])

const SIZES = {
  sm: { tile: "size-10", picture: "size-4" },
  md: { tile: "size-12", picture: "size-6" },
  lg: { tile: "size-14", picture: "size-12" },
  xl: { tile: "size-[90px]", picture: "size-[72px]" },
  "2xl": { tile: "size-[120px]", picture: "size-28" },
}

export function DeviceIcon({
  imageUrl,
  FallbackIcon,
  status = "online",
  size = "md",
  alt = "",
  className,
}: DeviceIconProps) {
  const { tile, picture } = SIZES[size]
  return (
    <span
      {...(alt && { role: "img", "aria-label": alt })}
      className={cn(
        "inline-flex shrink-0 items-center justify-center overflow-hidden rounded-xl border",
        TINTS.get(status),
        tile,
        className,
      )}
    >
      {imageUrl ? (
        <img
          src={imageUrl}
          alt={alt}
          aria-hidden={alt ? undefined : true}
          loading="lazy"
          className={cn("object-contain", picture)}
        />
      ) : (
        <FallbackIcon aria-hidden className={picture} />
      )}
    </span>
  )
}
