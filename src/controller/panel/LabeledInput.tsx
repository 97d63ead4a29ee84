/*
 * Puts a label above an input and hands on the text instead of the event.
 */
import type { ComponentProps } from "react"
import { cn, Input } from "@/core/ui"

export type LabeledInputProps = Omit<ComponentProps<typeof Input>, "onChange"> & {
  /**
   * Required here, since the label finds its input by it.
   */
  id: string
  label: string
  onChange(text: string): void
}

/**
 * `className` goes to the box around both; the remaining props reach the input.
 */
export function LabeledInput({ label, onChange, className, ...rest }: LabeledInputProps) {
  return (
    <div className={cn("min-w-0", className)}>
      <label htmlFor={rest.id} className="text-label text-muted-foreground">
        {label}
      </label>
      <Input
        autoComplete="off"
        className="tabular mt-1.5 h-11 text-base"
        {...rest}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}
