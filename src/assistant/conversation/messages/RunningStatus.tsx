/*
 * Status lines shown while an answer is awaited or being written. A tool's name is turned into a
 * translated label and handed on to the general spinner line, while the dots and the caret stand
 * on their own and render nothing unless their caller says they are visible. No state is kept
 * here.
 */
import { toolLabel } from "@/assistant/context/tools"
import { Spinner } from "@/core/ui"
import { useTranslation } from "@/i18n"

export function RunningStatus({ label, name }: { label: string; name?: string }) {
  return (
    <div
      role="status"
      aria-label={name}
      className="flex items-center gap-2 text-sm text-muted-foreground"
    >
      <Spinner className="size-4" />
      {label}
    </div>
  )
}

export function ToolRunningStatus({ toolName }: { toolName: string }) {
  const { t } = useTranslation()
  const label = toolLabel(t, toolName)
  return <RunningStatus label={`${label}…`} name={t("ai_chat.executing", { label })} />
}

export function ThinkingIndicator({ visible }: { visible: boolean }) {
  const { t } = useTranslation()
  // The hook above comes before this return, because React needs the same hooks in the same order
  // on each render.
  if (!visible) return null
  return (
    <div
      role="status"
      aria-label={t("ai_chat.thinking_aria")}
      className="flex items-center gap-1.5 text-sm text-muted-foreground"
    >
      {[0, 0.2, 0.4].map((delay) => (
        <span
          key={delay}
          className="size-1.5 animate-pulse rounded-full bg-leaf"
          style={{ animationDuration: "1.2s", animationDelay: `${delay}s` }}
        />
      ))}
      <span className="ml-1">{t("ai_chat.thinking")}</span>
    </div>
  )
}

export function StreamingCaret({ visible }: { visible: boolean }) {
  if (!visible) return null
  return (
    <span
      aria-hidden="true"
      className="ml-0.5 inline-block h-[1em] w-0.5 animate-pulse bg-leaf align-text-bottom"
    />
  )
}
