import type { CSSProperties, ReactNode } from "react"
import { cn } from "@/core/ui"

interface ChoiceProps {
  /** The same for all options of a group: the arrow keys go from one to the next. */
  name: string
  checked: boolean
  disabled: boolean
  onChoose(): void
  className?: string
  style?: CSSProperties
  title?: string
  children: ReactNode
}

/** A radio button that looks like whatever it holds. */
export function Choice({ name, checked, disabled, onChoose, className, ...look }: ChoiceProps) {
  return (
    <label
      className={cn(
        "relative cursor-pointer has-disabled:cursor-not-allowed has-disabled:opacity-50",
        "has-focus-visible:outline-2 has-focus-visible:outline-offset-2 has-focus-visible:outline-ring",
        className,
      )}
      style={look.style}
      title={look.title}
    >
      <input
        type="radio"
        name={name}
        checked={checked}
        disabled={disabled}
        onChange={onChoose}
        className="sr-only"
      />
      {look.children}
    </label>
  )
}
