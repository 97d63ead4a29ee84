import type { ReactNode } from "react"

interface OrganizerMessageProps {
  testId: string
  text: string
  children?: ReactNode
}

export function OrganizerMessage({ testId, text, children }: OrganizerMessageProps) {
  return (
    <div
      data-testid={testId}
      className="flex h-full flex-col items-center justify-center gap-5 px-6 py-12 text-center"
    >
      <p className="max-w-xs text-pretty text-muted-foreground">{text}</p>
      {children}
    </div>
  )
}
