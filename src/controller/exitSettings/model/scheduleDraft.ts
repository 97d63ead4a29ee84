import { EXIT_TIMER_FIELDS, type ExitTimer, timerForSave } from "@/controller/fields"

export type SchedulePhase =
  "hydrating" | "clean" | "dirty" | "sending" | "pending" | "applied" | "error"

type Field = keyof ExitTimer
type Schedule = readonly ExitTimer[]

export interface ScheduleDraft {
  phase: SchedulePhase
  /** Last known to be on the controller. */
  baseline: Schedule | undefined
  /** What is shown and edited. */
  draft: Schedule | undefined
  /** What each edited field held before its first change, by "slot.field". */
  touched: ReadonlyMap<string, ExitTimer[Field]>
  fingerprint: string | undefined
}

export const UNKNOWN_SCHEDULE: ScheduleDraft = {
  phase: "hydrating",
  baseline: undefined,
  draft: undefined,
  touched: new Map(),
  fingerprint: undefined,
}

const touchKey = (index: number, field: Field) => `${index}.${field}`

const sameTimer = (a: ExitTimer, b: ExitTimer) =>
  EXIT_TIMER_FIELDS.every((field) => a[field] === b[field])

const sameSchedule = (a: Schedule, b: Schedule) =>
  a.every((timer, index) => sameTimer(timer, b[index]!))

export const isEdited = ({ draft, baseline }: ScheduleDraft): boolean =>
  draft !== undefined && baseline !== undefined && !sameSchedule(draft, baseline)

/** Slots, counted from 1, that differ from what the controller holds. */
export const editedSlots = ({ draft = [], baseline = [] }: ScheduleDraft): number[] =>
  draft.flatMap((timer, index) => (sameTimer(timer, baseline[index]!) ? [] : [index + 1]))

/** Takes over a report from the controller, with the user's own edits laid over it. */
export function adoptReport(
  state: ScheduleDraft,
  schedule: Schedule | undefined,
  isSaving: boolean,
): ScheduleDraft {
  if (!schedule) return state.draft ? state : UNKNOWN_SCHEDULE
  const fingerprint = JSON.stringify(schedule)
  const fresh = {
    ...UNKNOWN_SCHEDULE,
    phase: "clean" as const,
    baseline: schedule,
    draft: schedule,
  }
  if (!state.baseline || !state.draft) return { ...fresh, fingerprint }
  if (isSaving || fingerprint === state.fingerprint) return state
  if (!isEdited(state)) {
    // The report of what was just applied is no news: the user still reads that it was.
    const isApplied = state.phase === "applied" && sameSchedule(schedule, state.baseline)
    return { ...fresh, phase: isApplied ? "applied" : "clean", fingerprint }
  }

  const previous = state.draft
  const touched = new Map(state.touched)
  const draft = schedule.map((timer, index) => {
    const next: Record<Field, number | boolean> = { ...timer }
    for (const field of EXIT_TIMER_FIELDS) {
      const key = touchKey(index, field)
      if (!touched.has(key)) continue
      const own = previous[index]![field]
      if (own === timer[field]) touched.delete(key)
      else next[field] = own
    }
    return next as unknown as ExitTimer
  })
  return { phase: "dirty", baseline: schedule, draft, touched, fingerprint }
}

export function editTimer(
  state: ScheduleDraft,
  slot: number,
  change: Partial<ExitTimer>,
): ScheduleDraft {
  const { draft, baseline } = state
  const index = slot - 1
  const old = draft?.[index]
  if (!draft || !old) return state

  const next: Record<Field, number | boolean> = { ...timerForSave({ ...old, ...change }) }
  const touched = new Map(state.touched)
  const known = baseline?.[index]
  for (const field of EXIT_TIMER_FIELDS) {
    if (!known || !(field in change)) continue
    const key = touchKey(index, field)
    const before = touched.get(key) ?? known[field]
    if (next[field] === before) {
      touched.delete(key)
      next[field] = known[field]
    } else if (next[field] !== old[field]) {
      touched.set(key, before)
    }
  }
  const timer = next as unknown as ExitTimer
  return { ...state, phase: "dirty", draft: draft.with(index, timer), touched }
}

export function confirmSaved(state: ScheduleDraft, sent: Schedule): ScheduleDraft {
  return { ...state, phase: "applied", baseline: sent, draft: sent, touched: new Map() }
}

export function displayedStatus(
  state: ScheduleDraft,
  isKnown: boolean,
  isSaving: boolean,
): SchedulePhase {
  const { phase } = state
  if (!isKnown) return "hydrating"
  if (isSaving && phase !== "sending") return "pending"
  if (isEdited(state)) return phase === "clean" ? "dirty" : phase
  return phase === "dirty" ? "clean" : phase
}
