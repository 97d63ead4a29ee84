import { type ComponentProps, useState } from "react"
import { Button, Spinner } from "@/core/ui"

interface SendButtonProps extends ComponentProps<typeof Button> {
  onClick(): Promise<unknown>
}

/** Shows that its own action is still under way: over a bad connection that takes up to a minute. */
export function SendButton({ onClick, children, ...props }: SendButtonProps) {
  const [isSending, setSending] = useState(false)
  return (
    <Button
      {...props}
      aria-busy={isSending}
      onClick={async () => {
        setSending(true)
        await onClick()
        setSending(false)
      }}
    >
      {isSending && <Spinner className="text-current" />}
      {children}
    </Button>
  )
}
