import { Dialog as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"
import { CloseButton, DialogOverlay } from "./Dialog"
import { useFocusReturn } from "./useFocusReturn"

const sides = {
  bottom:
    "inset-x-0 bottom-0 mx-auto max-h-[85dvh] max-w-2xl rounded-t-2xl border-x border-t pb-[max(1.5rem,env(safe-area-inset-bottom))] sheet-bottom-motion",
  right:
    "inset-y-0 right-0 w-full max-w-md border-l pt-[max(1.5rem,env(safe-area-inset-top))] sheet-right-motion",
  left: "inset-y-0 left-0 w-5/6 max-w-xs border-r pt-[max(1.5rem,env(safe-area-inset-top))] sheet-left-motion",
}

type SheetContentProps = ComponentProps<typeof Primitive.Content> & {
  side?: keyof typeof sides
  /** Off where the sheet brings a close button of its own. */
  closeButton?: boolean
}

/** A panel from the edge of the screen; wrap it in `Dialog`, and title it with `DialogTitle`. */
export function SheetContent({
  side = "bottom",
  closeButton = true,
  className,
  children,
  ...rest
}: SheetContentProps) {
  const focusReturn = useFocusReturn()
  return (
    <Primitive.Portal>
      <DialogOverlay />
      <Primitive.Content
        className={cn(
          "fixed z-dialog flex flex-col gap-4 overflow-y-auto overscroll-contain bg-background p-6 shadow-lg",
          sides[side],
          className,
        )}
        {...focusReturn}
        {...rest}
      >
        {children}
        {closeButton && <CloseButton />}
      </Primitive.Content>
    </Primitive.Portal>
  )
}
