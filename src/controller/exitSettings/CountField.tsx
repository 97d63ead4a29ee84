import { useState } from "react"
import { LabeledInput } from "@/controller/panel"
import { readCount } from "./model/timerSpan"

interface CountFieldProps {
  id: string
  label: string
  value: number
  max: number
  disabled: boolean
  onChange(value: number): void
}

/** Keeps what is typed until it is left: were "1," put back to "1", "1,5" would become 15. */
export function CountField({ value, max, onChange, ...rest }: CountFieldProps) {
  const [typed, setTyped] = useState<string>()
  return (
    <LabeledInput
      {...rest}
      className="min-w-16 flex-1"
      inputMode="numeric"
      placeholder="0"
      value={typed ?? (value || "")}
      onChange={(text) => {
        setTyped(text)
        onChange(readCount(text, max))
      }}
      onBlur={() => setTyped(undefined)}
    />
  )
}
