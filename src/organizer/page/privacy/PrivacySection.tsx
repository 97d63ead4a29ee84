import type { ReactNode } from "react"
import { cn } from "@/core/ui"

interface PrivacySectionProps {
  testId: string
  title: string
  children: ReactNode
}

export function PrivacySection({ testId, title, children }: PrivacySectionProps) {
  return (
    <section data-testid={testId} className="grid gap-3 border-t pt-5">
      <h3 className="font-semibold">{title}</h3>
      {children}
    </section>
  )
}

interface PrivacyLineProps {
  testId: string
  children: ReactNode
  /** Something went wrong. */
  alert?: boolean
}

export function PrivacyLine({ testId, children, alert = false }: PrivacyLineProps) {
  return (
    <p
      role={alert ? "alert" : "status"}
      data-testid={testId}
      className={cn("text-sm wrap-anywhere", alert && "text-destructive")}
    >
      {children}
    </p>
  )
}
