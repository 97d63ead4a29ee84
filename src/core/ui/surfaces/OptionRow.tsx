import type { ReactNode } from "react"
import { cn } from "../cn"
import { Label } from "../controls/Input"

interface OptionRowProps {
  icon: ReactNode
  title: string
  description?: string
  /** Lets the control in `children` name the title as its label. */
  titleId?: string
  /** Keeps a small control beside the text on narrow screens too. */
  inline?: boolean
  /** Makes the whole row one button, named by its title. */
  onClick?: () => void
  children?: ReactNode
}

export function OptionRow(props: OptionRowProps) {
  const { icon, title, description, titleId, inline, onClick, children } = props
  return (
    // Beside a navigation, a wide window may leave the row little room.
    <div className="@container">
      <div
        className={cn(
          "relative flex gap-3 p-card @md:flex-row @md:items-center @md:justify-between",
          inline ? "flex-wrap items-center" : "flex-col",
          onClick && "transition-colors hover:bg-accent/50",
        )}
      >
        <div className={cn("flex min-w-0 items-center gap-3", inline && "flex-1 basis-48")}>
          <span
            aria-hidden
            className="flex size-10 shrink-0 items-center justify-center rounded-lg bg-accent text-accent-foreground [&_svg]:size-5"
          >
            {icon}
          </span>
          <div className="min-w-0">
            {onClick ? (
              <button
                type="button"
                id={titleId}
                onClick={onClick}
                className="text-left text-sm leading-none font-medium after:absolute after:inset-0"
              >
                {title}
              </button>
            ) : (
              <Label id={titleId}>{title}</Label>
            )}
            {description && <p className="mt-1 text-sm text-muted-foreground">{description}</p>}
          </div>
        </div>
        {children && (
          <div
            className={cn(
              "flex shrink-0 flex-col gap-1.5 @md:items-end",
              inline ? "ml-auto" : "@md:w-60",
            )}
          >
            {children}
          </div>
        )}
      </div>
    </div>
  )
}
