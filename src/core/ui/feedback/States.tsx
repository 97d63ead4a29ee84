import { RotateCw, TriangleAlert } from "lucide-react"
import type { ReactNode } from "react"
import { useTranslation } from "@/i18n"
import { cn } from "../cn"
import { Button } from "../controls/Button"

type SpinnerProps = { label?: string; className?: string }

/** Without `label` it is decoration beside a text that already says what is awaited. */
export function Spinner({ label, className }: SpinnerProps) {
  return (
    <>
      <svg
        viewBox="0 0 24 24"
        fill="none"
        stroke="currentColor"
        strokeWidth="2.5"
        aria-hidden="true"
        className={cn("size-5 shrink-0 animate-spin text-leaf", className)}
      >
        <circle cx="12" cy="12" r="9" opacity="0.2" />
        <path d="M21 12a9 9 0 0 0-9-9" strokeLinecap="round" />
      </svg>
      {label && (
        <span role="status" className="sr-only">
          {label}
        </span>
      )}
    </>
  )
}

// On a ground of its own: the pictures behind the screens would run through the text.
const stateLook =
  "flex flex-col items-center justify-center rounded-2xl bg-card px-6 py-12 text-center"

type EmptyStateProps = {
  icon?: ReactNode
  title: ReactNode
  description?: ReactNode
  action?: ReactNode
  className?: string
  "data-testid"?: string
}

export function EmptyState({
  icon,
  title,
  description,
  action,
  className,
  ...rest
}: EmptyStateProps) {
  return (
    <div className={cn(stateLook, className)} {...rest}>
      {icon && (
        <div className="mb-4 flex size-14 items-center justify-center rounded-full bg-accent text-accent-foreground [&_svg]:size-6">
          {icon}
        </div>
      )}
      <p className="font-semibold text-balance">{title}</p>
      {description && (
        <p className="mt-1.5 max-w-sm text-sm text-pretty text-muted-foreground">{description}</p>
      )}
      {action && <div className="mt-5">{action}</div>}
    </div>
  )
}

type NoticeProps = {
  children: ReactNode
  action: { label: ReactNode; run: () => void }
  /** A failure interrupts a screen reader; other news waits for a pause. */
  role?: "alert" | "status"
}

/** Tells something about the content below it, which stays in use. */
export function Notice({ children, action, role = "status" }: NoticeProps) {
  return (
    <div
      role={role}
      className="flex items-center justify-between gap-3 rounded-xl border border-warn/40 bg-[color-mix(in_oklab,var(--warn)_10%,var(--card))] py-1 pr-1 pl-4 text-sm"
    >
      <p className="min-w-0">{children}</p>
      <Button variant="ghost" className="shrink-0" onClick={action.run}>
        {action.label}
      </Button>
    </div>
  )
}

type ErrorStateProps = {
  title?: ReactNode
  description?: ReactNode
  onRetry?: () => void
  retryLabel?: string
  isRetrying?: boolean
  className?: string
  "data-testid"?: string
}

export function ErrorState(props: ErrorStateProps) {
  const { title, description, onRetry, retryLabel, isRetrying, className, ...rest } = props
  const { t } = useTranslation()
  return (
    <div role="alert" className={cn(stateLook, className)} {...rest}>
      <TriangleAlert className="mb-3 size-8 text-warn" aria-hidden="true" />
      <p className="font-semibold text-balance">
        {title ?? t("common.something_went_wrong", "Something went wrong")}
      </p>
      {description && (
        <p className="mt-1.5 max-w-sm text-sm text-pretty text-muted-foreground">{description}</p>
      )}
      {onRetry && (
        <Button variant="outline" className="mt-5" onClick={() => onRetry()}>
          <RotateCw aria-hidden="true" className={cn(isRetrying && "animate-spin")} />
          {retryLabel ?? t("common.try_again", "Try again")}
        </Button>
      )}
    </div>
  )
}
