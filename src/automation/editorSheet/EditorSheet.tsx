import { X } from "lucide-react"
import { Dialog as Primitive } from "radix-ui"
import type { ReactNode } from "react"
import {
  Button,
  cn,
  Dialog,
  DialogClose,
  DialogOverlay,
  DialogPortal,
  DialogTitle,
  keyboardScroll,
  useFocusReturn,
} from "@/core/ui"
import { useTranslation } from "@/i18n"

interface EditorSheetProps {
  testId: string
  backdropTestId: string
  title: ReactNode
  /** Buttons beside the title. */
  actions?: ReactNode
  /** Stays in sight while the content scrolls. */
  footer?: ReactNode
  className?: string
  onClose: () => void
  children: ReactNode
}

/** Rises over the lower part of the editor, so that the graph stays in sight. */
export function EditorSheet(props: EditorSheetProps) {
  const { t } = useTranslation()
  const focusReturn = useFocusReturn()
  return (
    <Dialog open onOpenChange={(open) => !open && props.onClose()}>
      <DialogPortal>
        <DialogOverlay data-testid={props.backdropTestId} />
        <Primitive.Content
          data-testid={props.testId}
          aria-describedby={undefined}
          className={cn(
            "fixed inset-x-0 bottom-0 z-dialog mx-auto flex max-w-2xl flex-col overflow-hidden",
            "rounded-t-2xl border-x border-t bg-background pb-[env(safe-area-inset-bottom)] shadow-lg sheet-bottom-motion",
            props.className,
          )}
          {...focusReturn}
        >
          <div
            aria-hidden="true"
            className="mx-auto mt-2 h-1 w-10 shrink-0 rounded-full bg-input"
          />
          <header className="flex min-h-14 shrink-0 flex-wrap items-center gap-x-1 px-card">
            <DialogTitle className="max-w-full min-w-min flex-1 leading-snug break-words">
              {props.title}
            </DialogTitle>
            <div className="ml-auto flex gap-1">
              {props.actions}
              <DialogClose asChild>
                <Button variant="ghost" size="icon" aria-label={t("common.close", "Close")}>
                  <X />
                </Button>
              </DialogClose>
            </div>
          </header>
          <div
            ref={keyboardScroll}
            className="min-h-0 flex-1 space-y-4 overflow-y-auto overscroll-contain px-card pb-6"
          >
            {props.children}
          </div>
          {props.footer && <footer className="shrink-0 border-t p-4">{props.footer}</footer>}
        </Primitive.Content>
      </DialogPortal>
    </Dialog>
  )
}
