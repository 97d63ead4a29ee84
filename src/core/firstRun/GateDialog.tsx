import { Dialog } from "radix-ui"
import type { ComponentProps } from "react"
import { cn, useFocusReturn } from "@/core/ui"

const refuse = (event: Event) => event.preventDefault()

/** A step that must be passed: above every other layer, with no way out but its own buttons. */
export function GateDialog({
  className,
  children,
  ...rest
}: ComponentProps<typeof Dialog.Content>) {
  const focusReturn = useFocusReturn()
  return (
    <Dialog.Root open>
      <Dialog.Portal>
        <Dialog.Overlay className="fixed inset-0 z-gate bg-black/70 backdrop-blur-xs fade-motion" />
        <Dialog.Content
          aria-describedby={undefined}
          onCloseAutoFocus={focusReturn.onCloseAutoFocus}
          onOpenAutoFocus={(event) => {
            focusReturn.onOpenAutoFocus()
            event.preventDefault()
            if (event.currentTarget instanceof HTMLElement) event.currentTarget.focus()
          }}
          onEscapeKeyDown={refuse}
          onInteractOutside={refuse}
          className={cn(
            "fixed top-1/2 left-1/2 z-gate flex max-h-[calc(100dvh-2rem)] w-[calc(100%-2rem)] max-w-md",
            "-translate-x-1/2 -translate-y-1/2 flex-col gap-5 overflow-y-auto *:shrink-0 rounded-2xl border bg-card p-sheet",
            "text-card-foreground shadow-lg outline-none dialog-motion",
            className,
          )}
          {...rest}
        >
          {children}
        </Dialog.Content>
      </Dialog.Portal>
    </Dialog.Root>
  )
}

export const GateTitle = ({ className, ...rest }: ComponentProps<typeof Dialog.Title>) => (
  <Dialog.Title
    className={cn("flex items-center gap-2.5 text-title font-semibold", className)}
    {...rest}
  />
)
