import { Check, Copy, Flag, RotateCcw } from "lucide-react"
import { useEffect, useState } from "react"
import { toast } from "sonner"
import { client } from "@/core/http"
import { Button } from "@/core/ui"
import { useTranslation } from "@/i18n"

const COPIED_MS = 2000

export function CopyMessageButton({ text }: { text: string }) {
  const { t } = useTranslation()
  const [copied, setCopied] = useState(false)
  useEffect(() => {
    if (!copied) return
    const timer = setTimeout(() => setCopied(false), COPIED_MS)
    return () => clearTimeout(timer)
  }, [copied])
  return (
    <Button
      variant="ghost"
      size="icon"
      aria-label={t("ai_chat.copy_message")}
      onClick={() =>
        navigator.clipboard.writeText(text).then(
          () => setCopied(true),
          () => toast.error(t("common.something_went_wrong", "Something went wrong")),
        )
      }
    >
      {copied ? <Check className="text-leaf" /> : <Copy />}
    </Button>
  )
}

export function ReportMessageButton({ text }: { text: string }) {
  const { t } = useTranslation()
  const [status, setStatus] = useState<"idle" | "sending" | "reported">("idle")

  async function report() {
    setStatus("sending")
    try {
      await client.post("/moderation/reports", { reported_text: text })
      setStatus("reported")
      toast.success(t("ai_chat.report_sent"))
    } catch {
      setStatus("idle")
      toast.error(t("ai_chat.report_failed"))
    }
  }
  return (
    <Button
      variant="ghost"
      size="icon"
      aria-label={t("ai_chat.report_message")}
      disabled={status !== "idle"}
      onClick={report}
    >
      {status === "reported" ? <Check className="text-leaf" /> : <Flag />}
    </Button>
  )
}

export function RegenerateButton({ onRegenerate }: { onRegenerate: () => void }) {
  const { t } = useTranslation()
  return (
    <Button
      variant="ghost"
      size="icon"
      data-testid="chat-regenerate-button"
      aria-label={t("ai_chat.regenerate_response")}
      onClick={onRegenerate}
      className="absolute top-0 right-0 opacity-0 group-hover:opacity-100 focus-visible:opacity-100 pointer-coarse:opacity-100"
    >
      <RotateCcw />
    </Button>
  )
}
