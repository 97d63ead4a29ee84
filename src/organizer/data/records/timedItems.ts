/*
 * Holds what the repositories of timed items share: the row shape, the input and patch types, the
 * columns, defaults and codecs, and the conditions of a filtered list. A repository adds its own
 * time column and spreads the rest into its definitions.
 */
import { boolean, integer, optionalInteger } from "@/organizer/data/database"
import {
  type CanonicalInstant,
  type InstantInput,
  toCanonicalInstant,
} from "@/organizer/data/scope"

/** The table takes nothing longer. */
export const MAX_DURATION_MIN = 7 * 1440

export const TIMED_SOURCES = ["manual", "csv", "ai"] as const
export type TimedSource = (typeof TIMED_SOURCES)[number]

/** What tasks and events share. */
export interface TimedItem {
  id: string
  room_id: string | null
  description: string
  completed: boolean
  source_type: TimedSource
  duration_min: number | null
  column_index: number
  created_at: CanonicalInstant
  updated_at: CanonicalInstant
}

export interface TimedPatch {
  description?: string
  room_id?: string | null
  completed?: boolean
  duration_min?: number | null
  column_index?: number
}

export interface TimedInput extends TimedPatch {
  description: string
  source_type?: TimedSource
}

export interface TimedFilter {
  /** Included. */
  from?: InstantInput
  /** Not included. */
  to?: InstantInput
  /** Lists what isn't done whenever it is due; the rest keeps to the time asked for. */
  allPending?: boolean
  completed?: boolean
  room_id?: string
}

export const TIMED_COLUMNS =
  "room_id, description, completed, source_type, duration_min, column_index, created_at, updated_at"

/**
 * `description` is missing here because `TimedInput` requires it.
 */
export const TIMED_DEFAULTS = {
  room_id: null,
  completed: false,
  duration_min: null,
  column_index: 0,
}

export const timedCodecs = {
  completed: boolean,
  duration_min: optionalInteger,
  column_index: integer,
}

/**
 * Pairs each SQL condition with its value, which is undefined where the filter doesn't ask for it.
 * `from` is inclusive and `to` exclusive, so adjoining ranges share no item.
 */
export function timedConditions(
  timeColumn: "due_at" | "starts_at",
  { from, to, allPending, completed, room_id }: TimedFilter,
) {
  // With `allPending`, the lower bound reads `(completed = 0 OR due_at >= ?)`. Both bounds need
  // the prefix, or an overdue task would pass one and fail the other. `completed` and `room_id`
  // still narrow the result.
  const orPending = allPending ? "completed = 0 OR " : ""
  return [
    [`(${orPending}${timeColumn} >= ?)`, from === undefined ? undefined : toCanonicalInstant(from)],
    [`(${orPending}${timeColumn} < ?)`, to === undefined ? undefined : toCanonicalInstant(to)],
    ["completed = ?", completed === undefined ? undefined : boolean(completed)],
    ["room_id = ?", room_id],
  ] as const
}
