import { CircleCheck, CircleX, Clock } from "lucide-react"
import { cn } from "@/core/ui"

const MUTED = "text-muted-foreground"

const SCHEDULED_ACTION_STATUS_CLASSES = new Map([
  ["pending", "text-accent-foreground"],
  ["confirmed", "text-leaf"],
  ["executed", "text-leaf"],
  ["cancelled", MUTED],
  ["failed", "text-danger"],
])

export const scheduledActionTint = (status: string) =>
  SCHEDULED_ACTION_STATUS_CLASSES.get(status) ?? MUTED

const ICONS = new Map([
  ["confirmed", CircleCheck],
  ["executed", CircleCheck],
  ["cancelled", CircleX],
  ["failed", CircleX],
])

export function ScheduledActionStatusIcon({ status }: { status: string }) {
  const Icon = ICONS.get(status) ?? Clock
  return <Icon aria-hidden="true" className={cn("size-4 shrink-0", scheduledActionTint(status))} />
}
