import { type ComponentType, useState } from "react"
import { Button } from "@/core/ui"

interface LegalTextLinkProps {
  label: string
  Text: ComponentType<{ onClose(): void }>
}

/** For a dialog that asks for consent to a text: whoever is asked can read it first. */
export function LegalTextLink({ label, Text }: LegalTextLinkProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <Button variant="link" className="-my-3 self-start px-0" onClick={() => setOpen(true)}>
        {label}
      </Button>
      {isOpen && <Text onClose={() => setOpen(false)} />}
    </>
  )
}
