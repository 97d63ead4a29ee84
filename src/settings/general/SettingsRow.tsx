import type { ReactNode } from "react"
import { Label } from "@/core/ui"

interface SettingsRowProps {
  icon: ReactNode
  title: string
  description?: string
  /** Lets the control in `children` name the title as its label. */
  titleId?: string
  children: ReactNode
}

export function SettingsRow({ icon, title, description, titleId, children }: SettingsRowProps) {
  return (
    <div className="flex flex-col gap-3 p-4 sm:flex-row sm:items-center sm:justify-between">
      <div className="flex min-w-0 items-center gap-3">
        <span
          aria-hidden
          className="flex size-10 shrink-0 items-center justify-center rounded-lg bg-accent text-accent-foreground [&_svg]:size-5"
        >
          {icon}
        </span>
        <div className="min-w-0">
          <Label id={titleId}>{title}</Label>
          {description && <p className="mt-1 text-sm text-muted-foreground">{description}</p>}
        </div>
      </div>
      <div className="flex shrink-0 flex-col gap-1.5 sm:w-60 sm:items-end">{children}</div>
    </div>
  )
}
