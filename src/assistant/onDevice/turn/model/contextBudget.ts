/*
 * Finds the longest recent part of a conversation whose whole prompt still fits the model's
 * context. fitHistory builds candidate prompts, has each one measured in bytes, and halves the
 * range of history lengths until the longest fit is left. The measured prompt already covers the
 * catalog, the screen and the question, so their separate counts go in as zero.
 */
import type { HistoryMessage, LocalPromptEnvelope } from "@/assistant/context/tools"
import { maxSafeContextTokensFor } from "@/assistant/onDevice/engine"
import type { LocalModelVariantId } from "@/assistant/onDevice/variants"

const HISTORY_LENGTH = 20

export interface LocalContextBudget {
  variant: LocalModelVariantId
  systemTokens: number
  catalogTokens: number
  uiContextTokens: number
  historyTokens: number
  inputTokens: number
  outputReserveTokens: number
  marginTokens: number
}

type BudgetCheck =
  | { ok: true; usedTokens: number; maxSafeContextTokens: number }
  | {
      ok: false
      code: "CONTEXT_BUDGET_EXCEEDED"
      usedTokens: number
      maxSafeContextTokens: number | null
    }

function checkContextBudget({ variant, ...counts }: LocalContextBudget): BudgetCheck {
  const tokens = Object.values(counts)
  const maxSafeContextTokens = maxSafeContextTokensFor(variant)
  const exceeded = { ok: false, code: "CONTEXT_BUDGET_EXCEEDED", maxSafeContextTokens } as const
  // NaN, a fraction or a negative count would distort the sum, so the budget then counts as
  // exceeded, with nothing used.
  if (tokens.some((count) => !Number.isInteger(count) || count < 0)) {
    return { ...exceeded, usedTokens: 0 }
  }
  const usedTokens = tokens.reduce((sum, count) => sum + count, 0)
  // A variant without a limit is refused; a prompt of exactly the limit fits.
  return maxSafeContextTokens === null || usedTokens > maxSafeContextTokens
    ? { ...exceeded, usedTokens }
    : { ok: true, usedTokens, maxSafeContextTokens }
}

/** Counts a token for each byte: a model's own tokens are never shorter. */
const fitsContextBudget = (
  { variant, marginTokens }: LocalContextBudget,
  prompt: string,
  reserveTokens: number,
): BudgetCheck =>
  checkContextBudget({
    variant,
    marginTokens,
    inputTokens: new TextEncoder().encode(prompt).length,
    outputReserveTokens: reserveTokens,
    systemTokens: 0,
    catalogTokens: 0,
    uiContextTokens: 0,
    historyTokens: 0,
  })

/** Keeps the newest words; the oldest message kept may lose its beginning. */
function trimHistory(
  messages: readonly HistoryMessage[],
  maxChars = Number.POSITIVE_INFINITY,
): HistoryMessage[] {
  const kept: HistoryMessage[] = []
  let remaining = maxChars
  for (const { role, content } of messages.slice(-HISTORY_LENGTH).reverse()) {
    // With nothing left, slice(-0) would return the whole message instead of none of it.
    if (remaining <= 0) break
    // With 5 characters allowed, "hello" followed by "abc" becomes "lo" and "abc". An infinite
    // allowance keeps each message whole.
    kept.unshift({ role, content: content.slice(-remaining) })
    remaining -= Math.min(content.length, remaining)
  }
  return kept
}

interface Fitted {
  history: HistoryMessage[]
  envelope: LocalPromptEnvelope
}

/** The prompt with as much of the conversation as the model can bear; none if not even the question fits. */
export function fitHistory(
  history: readonly HistoryMessage[],
  buildPrompt: (history: HistoryMessage[]) => LocalPromptEnvelope,
  budget: LocalContextBudget,
  reserveTokens: number,
): Fitted | null {
  const recent = trimHistory(history)
  const tryWith = (candidate: HistoryMessage[]): Fitted | null => {
    const envelope = buildPrompt(candidate)
    return fitsContextBudget(budget, envelope.effectivePrompt, reserveTokens).ok
      ? { history: candidate, envelope }
      : null
  }
  // The prompt without history decides whether to give up, and is the result if no history fits.
  let best = tryWith([])
  if (!best) return null
  let low = 1
  let high = recent.reduce((length, { content }) => length + content.length, 0)
  // Halving relies on more history never making a shorter prompt. If there are 1,000 characters
  // and 300 fit, 500 fails, 250 fits, and the range closes in on 300 after about ten prompts.
  while (low <= high) {
    const middle = Math.floor((low + high) / 2)
    const fitted = tryWith(trimHistory(recent, middle))
    if (fitted) {
      best = fitted
      low = middle + 1
    } else {
      high = middle - 1
    }
  }
  return best
}
