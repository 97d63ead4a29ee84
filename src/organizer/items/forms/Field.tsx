import { createContext, useContext } from "react"
import { Input, Label, Textarea } from "@/core/ui"
import { LAST_LOCAL_DATE_TIME } from "@/organizer/items/schedule"

/**
 * Whether what the fields around hold is being saved: writing on would be lost, or make a second
 * item. Disabled ones would lose the focus, and a space typed on would scroll the page behind.
 */
export const SavingContext = createContext(false)

interface FieldProps {
  id: string
  label: string
  value: string
  onChange: (value: string) => void
  testId: string
}

type TextFieldProps = FieldProps & { type?: "text" | "datetime-local" }

export function TextField({ id, label, value, onChange, testId, type }: TextFieldProps) {
  return (
    <div className="grid min-w-0 grid-cols-1 gap-1.5">
      <Label htmlFor={id}>{label}</Label>
      <Input
        id={id}
        type={type}
        max={type === "datetime-local" ? LAST_LOCAL_DATE_TIME : undefined}
        data-testid={testId}
        readOnly={useContext(SavingContext)}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}

interface TextAreaFieldProps extends FieldProps {
  rows?: number
}

export function TextAreaField(props: TextAreaFieldProps) {
  const { id, label, value, onChange, testId, rows } = props
  return (
    <div className="grid gap-1.5">
      <Label htmlFor={id}>{label}</Label>
      <Textarea
        id={id}
        data-testid={testId}
        rows={rows}
        readOnly={useContext(SavingContext)}
        value={value}
        onChange={(event) => onChange(event.target.value)}
      />
    </div>
  )
}
