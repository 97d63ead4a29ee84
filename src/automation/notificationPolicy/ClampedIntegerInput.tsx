import { type ComponentProps, useState } from "react"
import { cn, Input } from "@/core/ui"
import { integerWithin } from "./model/policy"

type ClampedIntegerInputProps = Omit<ComponentProps<typeof Input>, "value" | "min" | "max"> & {
  value: number
  min: number
  max: number
  onCommit: (value: number) => void
}

/** Takes any text while somebody types, and settles on a whole number when they leave. */
export function ClampedIntegerInput({
  value,
  min,
  max,
  onCommit,
  className,
  ...rest
}: ClampedIntegerInputProps) {
  const [typed, setTyped] = useState<{ text: string; over: number } | null>(null)
  const isCurrent = typed !== null && typed.over === value

  return (
    <Input
      inputMode="numeric"
      {...rest}
      className={cn("w-20 text-right tabular", className)}
      value={isCurrent ? typed.text : String(value)}
      onChange={(event) => setTyped({ text: event.target.value, over: value })}
      onBlur={(event) => {
        setTyped(null)
        onCommit(integerWithin(event.target.value, min, max))
      }}
      onKeyDown={(event) => event.key === "Enter" && event.currentTarget.blur()}
    />
  )
}
