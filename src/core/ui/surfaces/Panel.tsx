import { Dialog as Primitive } from "radix-ui"
import type { ReactNode } from "react"
import { useLayoutMode } from "@/core/platform"
import { cn } from "../cn"
import { CloseButton, DialogDescription, DialogOverlay, DialogTitle } from "./Dialog"
import { keyboardScroll } from "./keyboardScroll"
import { sheetSides } from "./Sheet"
import { useFocusReturn } from "./useFocusReturn"

const places = {
  phone: sheetSides.bottom,
  side: sheetSides.right,
  centre:
    "top-1/2 left-1/2 max-h-[calc(100dvh-2rem)] w-full max-w-2xl -translate-x-1/2 -translate-y-1/2 rounded-2xl border dialog-motion",
}

interface PanelProps {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: ReactNode
  description?: ReactNode
  /** Where it stands on a wide screen; on a phone it comes from below. */
  wide?: "side" | "centre"
  /** Tabs or filters. */
  bar?: ReactNode
  footer?: ReactNode
  children: ReactNode
  className?: string
  "data-testid"?: string
}

/** Its title, close button, bar and footer stay in sight while the content scrolls. */
export function Panel(props: PanelProps) {
  const { open, onOpenChange, title, description, wide = "side", bar, footer } = props
  const place = useLayoutMode() === "desktop" ? wide : "phone"
  const focusReturn = useFocusReturn()
  return (
    <Primitive.Root open={open} onOpenChange={onOpenChange}>
      <Primitive.Portal>
        <DialogOverlay />
        <Primitive.Content
          data-testid={props["data-testid"]}
          {...(description ? {} : { "aria-describedby": undefined })}
          className={cn(
            "fixed z-dialog flex flex-col overflow-hidden bg-background shadow-lg",
            places[place],
            // The tabs stay under the finger, however much each of them shows.
            bar && place === "phone" && "h-[85dvh]",
            props.className,
          )}
          {...focusReturn}
        >
          <div className="relative flex min-h-0 flex-1 flex-col">
            <header className="shrink-0 space-y-3 border-b px-sheet pt-5 pb-3">
              <div className="space-y-1.5 pr-8">
                <DialogTitle>{title}</DialogTitle>
                {description && <DialogDescription>{description}</DialogDescription>}
              </div>
              {bar}
            </header>
            <div ref={keyboardScroll} className="min-h-0 flex-1 overflow-y-auto overscroll-contain">
              {/* Its padding would stay between the bar and a heading that sticks to the top. */}
              <div className="px-sheet py-4">{props.children}</div>
            </div>
            {footer && (
              <footer className="flex shrink-0 justify-end gap-2 border-t px-sheet py-3">
                {footer}
              </footer>
            )}
            <CloseButton className="bg-background" />
          </div>
        </Primitive.Content>
      </Primitive.Portal>
    </Primitive.Root>
  )
}
