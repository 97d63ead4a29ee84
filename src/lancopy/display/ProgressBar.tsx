/*
 * Draws a progress bar and works out its percentage; without one, the bar pulses at full width.
 */
import { cn } from "@/core/ui"

/** Without a percentage, the end isn't known yet. */
export function ProgressBar({ label, percent }: { label: string; percent?: number }) {
  return (
    <div
      role="progressbar"
      aria-label={label}
      aria-valuemin={percent === undefined ? undefined : 0}
      aria-valuemax={percent === undefined ? undefined : 100}
      aria-valuenow={percent}
      className="h-2 overflow-hidden rounded-full bg-muted"
    >
      <div
        className={cn(
          "h-full rounded-full bg-leaf transition-[width]",
          percent === undefined && "animate-pulse",
        )}
        style={{ width: `${percent ?? 100}%` }}
      />
    </div>
  )
}

/**
 * An empty total gives 0 instead of dividing by zero, and overshoot stops at 100: 1 of 3 gives 33,
 * 5 of 4 gives 100.
 */
export const percentOf = (done: number, total: number) =>
  total > 0 ? Math.min(100, Math.round((done / total) * 100)) : 0
