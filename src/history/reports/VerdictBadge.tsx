import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ExpertVerdict } from "./model/report"

/** What an expert has judged: "ok" only says that it had enough data to tell figures. */
type ShownVerdict = Exclude<ExpertVerdict, "ok">

const VERDICT_STYLES = {
  attention: "bg-warn/8 text-warn",
  critical: "bg-danger/8 text-danger",
  insufficient_data: "bg-muted text-muted-foreground",
} satisfies Record<ShownVerdict, string>

export const VERDICTS = Object.keys(VERDICT_STYLES) as ShownVerdict[]

export function VerdictBadge({ verdict }: { verdict: ExpertVerdict }) {
  const { t } = useTranslation()
  if (verdict === "ok") return null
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
