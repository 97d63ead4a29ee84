import { AlertDialog } from "radix-ui"
import { type ReactNode, useState } from "react"
import { useTranslation } from "@/i18n"
import { Button } from "../controls/Button"
import { useFocusReturn } from "../surfaces/useFocusReturn"
import { Spinner } from "./States"

type ConfirmDialogProps = {
  open: boolean
  onOpenChange: (open: boolean) => void
  title: ReactNode
  description?: ReactNode
  confirmLabel: ReactNode
  cancelLabel: ReactNode
  destructive?: boolean
  /** While its promise is pending the dialog waits; when it rejects the dialog stays and says so. */
  onConfirm: () => unknown
  /** Text for a rejected `onConfirm`; null when that has told the user itself. */
  failureText?: ReactNode
  children?: ReactNode
  "data-testid"?: string
}

export function ConfirmDialog(props: ConfirmDialogProps) {
  const { t } = useTranslation()
  const focusReturn = useFocusReturn()
  const [state, setState] = useState<"idle" | "pending" | "failed">("idle")

  const confirm = async () => {
    setState("pending")
    try {
      await props.onConfirm()
      setState("idle")
      props.onOpenChange(false)
    } catch {
      setState("failed")
    }
  }
  const change = (open: boolean) => {
    if (state === "pending") return
    setState("idle")
    props.onOpenChange(open)
  }

  return (
    <AlertDialog.Root open={props.open} onOpenChange={change}>
      <AlertDialog.Portal>
        <AlertDialog.Overlay className="fixed inset-0 z-dialog bg-black/50 fade-motion" />
        <AlertDialog.Content
          data-testid={props["data-testid"]}
          {...focusReturn}
          {...(props.description ? {} : { "aria-describedby": undefined })}
          className="fixed top-1/2 left-1/2 z-dialog grid max-h-[calc(100dvh-2rem)] w-[calc(100%-2rem)] max-w-md -translate-x-1/2 -translate-y-1/2 gap-4 overflow-y-auto rounded-2xl border bg-background p-6 shadow-lg dialog-motion"
        >
          <AlertDialog.Title className="text-lg leading-snug font-semibold">
            {props.title}
          </AlertDialog.Title>
          {props.description && (
            <AlertDialog.Description className="text-sm text-muted-foreground">
              {props.description}
            </AlertDialog.Description>
          )}
          {props.children}
          {state === "failed" && props.failureText !== null && (
            <p role="alert" className="text-sm text-destructive">
              {props.failureText ??
                t("common.something_went_wrong", "Something went wrong. Nothing was changed.")}
            </p>
          )}
          <div className="flex flex-col-reverse gap-2 sm:flex-row sm:justify-end">
            <AlertDialog.Cancel asChild>
              <Button variant="outline" disabled={state === "pending"}>
                {props.cancelLabel}
              </Button>
            </AlertDialog.Cancel>
            <Button
              variant={props.destructive ? "destructive" : "default"}
              disabled={state === "pending"}
              onClick={confirm}
            >
              {state === "pending" && <Spinner className="text-current" />}
              {props.confirmLabel}
            </Button>
          </div>
        </AlertDialog.Content>
      </AlertDialog.Portal>
    </AlertDialog.Root>
  )
}
