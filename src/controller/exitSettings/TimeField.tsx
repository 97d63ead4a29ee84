import { useState } from "react"
import { LabeledInput, type LabeledInputProps, useWhenGone } from "@/controller/panel"

/**
 * A time that counts once the field is left. While somebody changes its hour it reads as empty,
 * which must never become midnight.
 */
export function TimeField({ value, onChange, ...rest }: LabeledInputProps & { value: string }) {
  const [typed, setTyped] = useState<string>()
  function commit() {
    if (typed && typed !== value) onChange(typed)
    setTyped(undefined)
  }
  useWhenGone(commit)
  return (
    <LabeledInput
      {...rest}
      type="time"
      value={typed ?? value}
      onChange={setTyped}
      onBlur={commit}
    />
  )
}
