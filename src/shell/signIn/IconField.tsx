import type { LucideIcon } from "lucide-react"
import { type ComponentProps, type ReactNode, useId } from "react"
import { Input, Label } from "@/core/ui"

type IconFieldProps = ComponentProps<"input"> & {
  label: string
  icon: LucideIcon
  /** Stands inside the field at its end. */
  end?: ReactNode
}

export function IconField({ label, icon: Icon, end, ...input }: IconFieldProps) {
  const id = useId()
  return (
    <div className="space-y-2">
      <Label htmlFor={id}>{label}</Label>
      <div className="relative">
        <Icon
          aria-hidden="true"
          className="pointer-events-none absolute top-1/2 left-[14px] size-[16px] -translate-y-1/2 text-muted-foreground"
        />
        <Input
          id={id}
          required
          {...input}
          className="h-12 bg-background/60 pr-[48px] pl-[40px] text-base"
        />
        {end}
      </div>
    </div>
  )
}
