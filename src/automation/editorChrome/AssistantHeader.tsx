import { Sparkles } from "lucide-react"
import type { InsightTone } from "@/automation/flows"
import { cn, keyboardScroll } from "@/core/ui"
import { useMotionAllowed } from "@/live/views"
import { useTypewriter } from "./useTypewriter"

const TONES: Record<InsightTone, string> = {
  info: "text-emerald-200",
  success: "text-emerald-400",
  warning: "text-amber-300",
  error: "text-red-300",
}

interface AssistantHeaderProps {
  message: string
  tone?: InsightTone
}

export function AssistantHeader({ message, tone = "info" }: AssistantHeaderProps) {
  const isMoving = useMotionAllowed()
  const typed = useTypewriter(message)
  const isTyping = isMoving && !typed.done
  return (
    <div
      ref={keyboardScroll}
      data-testid="logic-assistant-header"
      // On a phone always as high as its longest text: the ports must not move under a finger.
      className="flex min-h-11 shrink-0 items-center-safe justify-center gap-2 overflow-y-auto bg-emerald-950 px-4 py-1.5 text-xs leading-snug max-sm:h-20 sm:text-sm"
    >
      <Sparkles
        aria-hidden="true"
        className={cn("size-4 shrink-0 text-emerald-300", isMoving && "animate-pulse")}
      />
      <p key={message} className={cn("grid fade-motion", TONES[tone])}>
        {/* The whole text keeps its place, so that nothing below moves while it is written. */}
        <span role="status" className={cn("col-start-1 row-start-1", isTyping && "opacity-0")}>
          {message}
        </span>
        {isTyping && (
          <span aria-hidden="true" className="col-start-1 row-start-1">
            {typed.shown}
            <span className="animate-pulse">▍</span>
          </span>
        )}
      </p>
    </div>
  )
}
