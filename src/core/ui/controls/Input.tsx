import type { ComponentProps } from "react"
import { cn } from "../cn"

// Touch screens get the full target height, and 16 px text, below which iOS zooms the page.
export const fieldLook = [
  "w-full rounded-md border border-input bg-transparent px-[12px] text-sm",
  "placeholder:text-muted-foreground disabled:cursor-not-allowed disabled:opacity-50",
  "transition-colors duration-150 ease-calm focus-visible:border-ring",
  "focus-visible:outline-2 focus-visible:outline-offset-0 focus-visible:outline-ring",
  "aria-invalid:border-destructive pointer-coarse:text-base",
]

export function Input({ className, ...rest }: ComponentProps<"input">) {
  return <input className={cn(fieldLook, "h-8 pointer-coarse:min-h-11", className)} {...rest} />
}

export function Textarea({ className, ...rest }: ComponentProps<"textarea">) {
  return (
    <textarea className={cn(fieldLook, "min-h-24 py-2 leading-relaxed", className)} {...rest} />
  )
}

export function Label({ className, ...rest }: ComponentProps<"label">) {
  return (
    // biome-ignore lint/a11y/noLabelWithoutControl: callers pass htmlFor or wrap the control.
    <label
      className={cn(
        "text-sm leading-none font-medium peer-disabled:cursor-not-allowed peer-disabled:opacity-70",
        className,
      )}
      {...rest}
    />
  )
}
