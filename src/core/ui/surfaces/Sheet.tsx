import { Dialog as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { cn } from "../cn"
import { CloseButton, DialogOverlay } from "./Dialog"
import { keyboardScroll } from "./keyboardScroll"
import { useFocusReturn } from "./useFocusReturn"

export const sheetSides = {
  bottom:
    "inset-x-0 bottom-0 mx-auto max-h-[85dvh] max-w-2xl rounded-t-2xl border-x border-t pb-[env(safe-area-inset-bottom)] sheet-bottom-motion",
  right:
    "inset-y-0 right-0 w-full max-w-md border-l pt-[env(safe-area-inset-top)] sheet-right-motion",
  left: "inset-y-0 left-0 w-5/6 max-w-xs border-r pt-[env(safe-area-inset-top)] sheet-left-motion",
}

type SheetContentProps = ComponentProps<typeof Primitive.Content> & {
  side?: keyof typeof sheetSides
  /** Off where the sheet brings a close button of its own. */
  closeButton?: boolean
}

// What the sheet begins with is its heading: the rest scrolls away beneath it and the close button.
const STICKY_HEADING =
  "[&>:first-child]:sticky [&>:first-child]:-top-sheet [&>:first-child]:z-10 [&>:first-child]:-mx-sheet [&>:first-child]:-mt-sheet [&>:first-child]:bg-inherit [&>:first-child]:-mb-2 [&>:first-child]:pb-2 [&>:first-child]:pt-sheet [&>:first-child]:pl-sheet [&>:first-child]:pr-14"

/** A panel from the edge of the screen; wrap it in `Dialog`, and begin it with its `DialogTitle`. */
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
          "fixed z-dialog flex flex-col overflow-hidden bg-background shadow-lg",
          sheetSides[side],
          className,
        )}
        {...focusReturn}
        {...rest}
      >
        <div className="relative flex min-h-0 flex-1 flex-col bg-inherit">
          <div
            ref={keyboardScroll}
            className={cn(
              "isolate flex min-h-0 flex-1 flex-col gap-4 overflow-x-hidden overflow-y-auto overscroll-contain bg-inherit p-sheet",
              closeButton && STICKY_HEADING,
            )}
          >
            {children}
          </div>
          {/* Outside what scrolls: a long sheet must be closable from anywhere in it. */}
          {closeButton && <CloseButton className="bg-background" />}
        </div>
      </Primitive.Content>
    </Primitive.Portal>
  )
}
