import { Info } from "lucide-react"
import { type ReactNode, useState } from "react"
import { Label } from "@/core/ui"
import { useTranslation } from "@/i18n"

interface FieldFrameProps {
  name: string
  label: string
  /** The control that the label names; without one the label is the heading of a group. */
  controlId?: string
  labelId?: string
  help?: string
  /** Puts a small control beside its label. */
  inline?: boolean
  children: ReactNode
}

export function FieldFrame(props: FieldFrameProps) {
  const { name, label, controlId, labelId, help, inline, children } = props
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  return (
    <div className="space-y-2">
      <div className="flex min-h-6 items-center gap-2">
        <Label
          id={labelId}
          htmlFor={controlId}
          className="inline-block leading-snug first-letter:uppercase"
        >
          {label}
        </Label>
        {help && (
          <button
            type="button"
            data-testid={`logic-help-${name}`}
            aria-label={`${t("logic.field_help_aria", "Qué es este campo")}: ${label}`}
            aria-expanded={isOpen}
            onClick={() => setOpen(!isOpen)}
            className="touch-target shrink-0 text-muted-foreground"
          >
            <Info aria-hidden="true" className="size-4" />
          </button>
        )}
        {inline && <div className="ml-auto flex">{children}</div>}
      </div>
      {!inline && children}
      {isOpen && (
        <p data-testid={`logic-help-${name}-text`} className="text-sm text-muted-foreground">
          {help}
        </p>
      )}
    </div>
  )
}
