import type { ReactNode } from "react"

type TagNotifSectionProps = { id: string; label: string; status?: string; children?: ReactNode }

export function TagNotifSection({ id, label, status, children }: TagNotifSectionProps) {
  return (
    <details data-testid={`notif-${id}`} className="rounded-md border px-3">
      <summary className="flex min-h-11 cursor-pointer list-none items-center justify-between gap-3 text-sm [&::-webkit-details-marker]:hidden">
        <span className="font-medium">{label}</span>
        {status !== undefined && <span className="text-xs text-muted-foreground">{status}</span>}
      </summary>
      <div className="space-y-2 pb-3">{children}</div>
    </details>
  )
}
