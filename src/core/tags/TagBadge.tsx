import {
  Bell,
  Bot,
  CircleCheck,
  Droplet,
  type LucideIcon,
  Settings,
  Sparkles,
  Star,
  Tag,
  TriangleAlert,
  Wifi,
  Zap,
} from "lucide-react"
import { cn } from "@/core/ui"
import type { TagRecord } from "./model/records"

const TAG_BADGE_ICONS = new Map<string, LucideIcon>([
  ["alert-triangle", TriangleAlert],
  ["bell", Bell],
  ["bot", Bot],
  ["check-circle", CircleCheck],
  ["droplet", Droplet],
  ["settings", Settings],
  ["sparkles", Sparkles],
  ["star", Star],
  ["tag", Tag],
  ["wifi", Wifi],
  ["zap", Zap],
])

interface TagBadgeProps {
  tag: Pick<TagRecord, "slug" | "display_name" | "icon" | "color">
  size?: "sm" | "md"
  onClick?: () => void
}

export function TagBadge({ tag, size = "md", onClick }: TagBadgeProps) {
  const known = TAG_BADGE_ICONS.get(tag.icon ?? "")
  const Icon = known ?? Tag
  const color = /^#[0-9a-f]{6}$/i.test(tag.color ?? "") ? tag.color : undefined
  const shared = {
    "aria-label": `${tag.display_name} (${tag.slug})`,
    "data-testid": "tag-badge",
    "data-size": size,
    className: cn(
      "inline-flex max-w-full items-center rounded-full border bg-muted font-medium",
      size === "sm" ? "h-6 gap-1 px-2 text-xs" : "h-8 gap-1.5 px-3 text-sm",
    ),
    style: color ? { backgroundColor: `${color}20`, borderColor: `${color}40`, color } : undefined,
  }
  const content = (
    <>
      <Icon
        aria-hidden="true"
        data-icon={known ? tag.icon : "fallback"}
        className={cn("shrink-0", size === "sm" ? "size-3" : "size-4")}
      />
      {/* A tag's own colour is often too pale to read on a light page. */}
      <span className="truncate text-foreground">{tag.display_name}</span>
    </>
  )
  return onClick ? (
    <button type="button" onClick={onClick} {...shared}>
      {content}
    </button>
  ) : (
    <span role="img" {...shared}>
      {content}
    </span>
  )
}
