import { X } from "lucide-react"
import { Dialog as Primitive } from "radix-ui"
import type { ComponentProps } from "react"
import { useTranslation } from "@/i18n"
import { cn } from "../cn"
import { useFocusReturn } from "./useFocusReturn"

export const Dialog = Primitive.Root
export const DialogTrigger = Primitive.Trigger
export const DialogPortal = Primitive.Portal
export const DialogClose = Primitive.Close

export function DialogOverlay({ className, ...rest }: ComponentProps<typeof Primitive.Overlay>) {
  return (
    <Primitive.Overlay
      className={cn("fixed inset-0 z-dialog bg-black/50 fade-motion", className)}
      {...rest}
    />
  )
}

export function DialogContent({
  className,
  children,
  ...rest
}: ComponentProps<typeof Primitive.Content>) {
  const focusReturn = useFocusReturn()
  return (
    <DialogPortal>
      <DialogOverlay />
      <Primitive.Content
        className={cn(
          "fixed top-1/2 left-1/2 z-dialog grid w-full max-w-lg -translate-x-1/2 -translate-y-1/2 gap-4",
          "max-h-[calc(100dvh-2rem)] overflow-y-auto border bg-background p-sheet shadow-lg sm:rounded-2xl",
          "dialog-motion",
          className,
        )}
        {...focusReturn}
        {...rest}
      >
        {children}
        <CloseButton />
      </Primitive.Content>
    </DialogPortal>
  )
}

export function CloseButton({ className }: { className?: string }) {
  const { t } = useTranslation()
  return (
    <Primitive.Close
      className={cn(
        "touch-target absolute top-4 right-4 rounded-sm opacity-70 transition-opacity hover:opacity-100",
        className,
      )}
    >
      <X className="size-4" aria-hidden="true" />
      <span className="sr-only">{t("common.close", "Close")}</span>
    </Primitive.Close>
  )
}

export function DialogHeader({ className, ...rest }: ComponentProps<"div">) {
  return (
    <div className={cn("flex flex-col gap-1.5 text-center sm:text-left", className)} {...rest} />
  )
}

export function DialogFooter({ className, ...rest }: ComponentProps<"div">) {
  return (
    <div
      className={cn("flex flex-col-reverse gap-2 sm:flex-row sm:justify-end", className)}
      {...rest}
    />
  )
}

export function DialogTitle({ className, ...rest }: ComponentProps<typeof Primitive.Title>) {
  return (
    <Primitive.Title
      className={cn("text-lg leading-none font-semibold tracking-tight", className)}
      {...rest}
    />
  )
}

export function DialogDescription({
  className,
  ...rest
}: ComponentProps<typeof Primitive.Description>) {
  return (
    <Primitive.Description className={cn("text-sm text-muted-foreground", className)} {...rest} />
  )
}
