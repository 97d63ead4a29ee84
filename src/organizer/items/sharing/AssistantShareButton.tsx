import { Sparkles } from "lucide-react"
import { features } from "@/core/config"
import {
  Button,
  Dialog,
  DialogContent,
  DialogDescription,
  DialogFooter,
  DialogHeader,
  DialogTitle,
  keyboardScroll,
  Spinner,
} from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { OrganizerItemRef } from "@/organizer/data/records"
import { useAssistantShare } from "./useAssistantShare"

interface AssistantShareButtonProps {
  target: OrganizerItemRef
  /** The chat is open: what would cover it can go. */
  onShared?: () => void
  flags?: { aiChat: boolean }
}

export function AssistantShareButton({ flags = features, ...rest }: AssistantShareButtonProps) {
  return flags.aiChat ? <ShareWithAssistant {...rest} /> : null
}

function ShareWithAssistant({ target, onShared }: Omit<AssistantShareButtonProps, "flags">) {
  const { t } = useTranslation()
  const { ready, step, start, accept, cancel } = useAssistantShare(onShared)
  const label = t("organizer.local.share_button")
  return (
    <>
      <Button
        variant="ghost"
        size="icon"
        data-testid="cloud-ai-share"
        aria-label={label}
        title={label}
        disabled={!ready}
        onClick={() => void start(target)}
      >
        <Sparkles aria-hidden />
      </Button>
      <Dialog open={step.kind !== "idle"} onOpenChange={(open) => !open && cancel()}>
        <DialogContent data-testid="cloud-ai-share-dialog">
          <DialogHeader>
            <DialogTitle>{t("organizer.local.share_title")}</DialogTitle>
            <DialogDescription>{t("organizer.local.m9")}</DialogDescription>
          </DialogHeader>
          {step.kind === "loading" && <Spinner label={t("common.loading")} className="mx-auto" />}
          {step.kind === "preview" && (
            <pre
              ref={keyboardScroll}
              data-testid="cloud-ai-share-preview"
              className="max-h-72 overflow-y-auto rounded-lg bg-muted p-3 font-sans text-sm whitespace-pre-wrap wrap-anywhere"
            >
              {step.text}
            </pre>
          )}
          {step.kind === "error" && (
            <p role="alert" data-testid="cloud-ai-share-error" className="text-sm text-destructive">
              {t("organizer.local.share_error")}
            </p>
          )}
          <DialogFooter>
            <Button variant="outline" onClick={cancel}>
              {t("organizer.local.cancel")}
            </Button>
            <Button
              data-testid="cloud-ai-share-accept"
              disabled={step.kind !== "preview"}
              onClick={() => void accept()}
            >
              {t("organizer.local.share_accept")}
            </Button>
          </DialogFooter>
        </DialogContent>
      </Dialog>
    </>
  )
}
