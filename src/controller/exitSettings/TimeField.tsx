import { useState } from "react"
import { LabeledInput, type LabeledInputProps } from "@/controller/panel"

/**
 * A time that counts once the field is left. While somebody changes its hour it reads as empty,
 * which must never become midnight.
 */
export function TimeField({ value, onChange, ...rest }: LabeledInputProps & { value: string }) {
  const [typed, setTyped] = useState<string>()
  return (
    <LabeledInput
      {...rest}
      type="time"
      value={typed ?? value}
      onChange={setTyped}
      onBlur={() => {
        if (typed && typed !== value) onChange(typed)
        setTyped(undefined)
      }}
    />
  )
}
