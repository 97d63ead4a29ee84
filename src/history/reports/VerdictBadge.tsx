import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ExpertVerdict } from "./model/report"

const VERDICT_STYLES = {
  ok: "bg-accent text-accent-foreground",
  attention: "bg-warn/8 text-warn",
  critical: "bg-danger/8 text-danger",
  insufficient_data: "bg-muted text-muted-foreground",
} satisfies Record<ExpertVerdict, string>

export const VERDICTS = Object.keys(VERDICT_STYLES) as ExpertVerdict[]

export function VerdictBadge({ verdict }: { verdict: ExpertVerdict }) {
  const { t } = useTranslation()
  return (
    <span
      data-testid={`verdict-${verdict}`}
      className={cn(
        "inline-flex w-fit shrink-0 items-center gap-1.5 rounded-full px-2.5 py-0.5 text-xs font-semibold whitespace-nowrap",
        VERDICT_STYLES[verdict],
      )}
    >
      <span aria-hidden="true" className="size-1.5 rounded-full bg-current" />
      {t(`experts.verdict.${verdict}`)}
    </span>
  )
}
