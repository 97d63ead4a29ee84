import { Tag } from "lucide-react"
import { Badge } from "@/core/ui"
import type { OrganizerLabel } from "@/organizer/data/records"

export function LocalLabelBadge({ label }: { label: OrganizerLabel }) {
  return (
    <Badge data-testid="local-label-badge" className="max-w-full shrink">
      <Tag aria-hidden className="shrink-0" />
      <span className="truncate">{label.name}</span>
    </Badge>
  )
}
