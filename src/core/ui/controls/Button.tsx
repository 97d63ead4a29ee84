import { cva, type VariantProps } from "class-variance-authority"
import { Plus } from "lucide-react"
import { Slot } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"

const pressed = "active:translate-y-px"

export const buttonVariants = cva(
  [
    "inline-flex shrink-0 items-center justify-center gap-2 rounded-md border border-transparent",
    "text-sm font-medium whitespace-nowrap transition-colors duration-150 ease-calm select-none",
    // So narrow in letters is only a phone with large text: there a long name takes two lines.
    "max-[18rem]:h-auto max-[18rem]:max-w-full max-[18rem]:whitespace-normal",
    "min-h-11 disabled:pointer-events-none disabled:opacity-50 aria-disabled:opacity-50",
    "[&_svg]:pointer-events-none [&_svg]:shrink-0 [&_svg:not([class*='size-'])]:size-4",
  ],
  {
    variants: {
      variant: {
        default: [pressed, "bg-primary text-primary-foreground hover:bg-primary/90"],
        destructive: [
          pressed,
          "border-destructive/50 text-destructive hover:border-destructive hover:bg-destructive/10",
        ],
        outline: [pressed, "border-input hover:bg-accent hover:text-accent-foreground"],
        secondary: [pressed, "bg-secondary text-secondary-foreground hover:bg-secondary/80"],
        ghost: [pressed, "hover:bg-accent hover:text-accent-foreground"],
        link: "text-primary underline-offset-4 hover:underline",
      },
      size: {
        default: "h-8 min-w-11 px-4",
        sm: "h-7 px-3 text-xs",
        lg: "h-9 px-8",
        icon: "size-8 min-w-11",
      },
    },
    defaultVariants: { variant: "default", size: "default" },
  },
)

export type ButtonProps = ComponentProps<"button"> &
  VariantProps<typeof buttonVariants> & { asChild?: boolean }

export function Button({ variant, size, asChild = false, className, ...rest }: ButtonProps) {
  const Element = asChild ? Slot.Root : "button"
  return <Element className={cn(buttonVariants({ variant, size }), className)} {...rest} />
}

type AddButtonProps = {
  onClick?: () => void
  ariaLabel: string
  testId?: string
  className?: string
}

export function AddButton({ onClick, ariaLabel, testId, className }: AddButtonProps) {
  return (
    <button
      type="button"
      onClick={onClick}
      aria-label={ariaLabel}
      title={ariaLabel}
      data-testid={testId}
      className={cn(
        "touch-target inline-flex size-8 shrink-0 items-center justify-center rounded-md shadow-sm",
        "bg-accent text-accent-foreground transition-transform duration-150 ease-calm",
        "hover:scale-105 active:scale-95 focus-visible:outline-offset-1",
        className,
      )}
    >
      <Plus className="size-5" strokeWidth={2.6} aria-hidden="true" />
    </button>
  )
}
