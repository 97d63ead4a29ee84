import type { ComponentProps } from "react"
import { cn } from "../cn"

type SwitchProps = Omit<ComponentProps<"button">, "onClick" | "type" | "role"> & {
  checked: boolean
  onCheckedChange?: (checked: boolean) => void
}

export function Switch({ checked, onCheckedChange, className, ...rest }: SwitchProps) {
  return (
    <button
      {...rest}
      type="button"
      role="switch"
      aria-checked={checked}
      onClick={() => onCheckedChange?.(!checked)}
      className={cn(
        "touch-target inline-flex h-6 w-11 shrink-0 cursor-pointer items-center rounded-full",
        "border-2 border-transparent transition-colors duration-200 ease-calm",
        "disabled:cursor-not-allowed disabled:opacity-50",
        checked ? "bg-emerald-600 dark:bg-emerald-500" : "bg-secondary inset-ring inset-ring-input",
        className,
      )}
    >
      <span
        aria-hidden="true"
        className={cn(
          "pointer-events-none block size-5 rounded-full bg-white shadow-md forced-colors:border",
          "transition-transform duration-200 ease-calm",
          checked ? "translate-x-5" : "translate-x-0",
        )}
      />
    </button>
  )
}
