import { cn } from "@/core/ui"
import { useTranslation } from "@/i18n"
import type { ProposalChip } from "./model/proposalView"

const TONES = {
  on: "bg-accent text-accent-foreground",
  off: "bg-danger/15 text-danger",
  neutral: "bg-muted",
}

/** What an action would change, and to what. */
export function ProposalChips({ chips }: { chips: readonly ProposalChip[] }) {
  const { t } = useTranslation()
  if (chips.length === 0) return null
  return (
    <ul className="flex flex-wrap gap-1.5">
      {chips
        .map(({ textKey, text, tone }) => ({ tone, shown: textKey ? t(textKey) : text }))
        .filter(({ shown }) => shown)
        .map(({ shown, tone }) => (
          <li
            key={shown}
            className={cn(
              "tabular max-w-full truncate rounded-full px-2.5 py-1 text-xs font-medium",
              TONES[tone],
            )}
          >
            {shown}
          </li>
        ))}
    </ul>
  )
}
