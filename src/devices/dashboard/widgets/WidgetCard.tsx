import type { ReactNode } from "react"
import { cn } from "@/core/ui"
import type { DashboardComponent } from "../model/definition"

interface WidgetCardProps {
  definition: DashboardComponent
  /** The title of a component that names neither a title nor a type. */
  fallbackTitle: string
  className?: string
  aside?: ReactNode
  children: ReactNode
}

export function WidgetCard(props: WidgetCardProps) {
  const { definition, fallbackTitle, className, aside, children } = props
  return (
    <section className={cn("relative rounded-2xl border bg-card p-5", className)}>
      <div className="flex items-start justify-between gap-4">
        <div className="min-w-0">
          <h3 className="font-medium break-words">
            {definition.title || definition.type || fallbackTitle}
          </h3>
          {definition.subtitle && (
            <p className="mt-0.5 text-sm text-muted-foreground">{definition.subtitle}</p>
          )}
        </div>
        {aside}
      </div>
      {children}
    </section>
  )
}

export function Reading({ text, unit }: { text: string; unit?: string }) {
  return (
    <p className="tabular text-3xl font-semibold whitespace-nowrap">
      {text}
      {unit && <span className="ml-1 text-base font-normal text-muted-foreground">{unit}</span>}
    </p>
  )
}
