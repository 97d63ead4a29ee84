/*
 * Checks the service's answer and turns it into records ready to be stored. shaped fixes the exact
 * members of an object, then memberReader applies one rule to each member. A rule throws Problem
 * without knowing where it is; the reader adds the path and throws OrganizerValidationError. The
 * first fault ends the parse, so the caller gets complete records or none. Dates come out
 * canonical, task_id and note_id become sourceId, and due_date becomes due_at.
 */
import {
  type CanonicalInstant,
  InstantError,
  type OrganizerScope,
  OrganizerValidationError,
  toCanonicalInstant,
} from "@/organizer/data/scope"

/**
 * The ranges checked for these fields agree with the CHECKs of the tasks table, so a parsed task
 * isn't refused there for its lengths or numbers.
 */
export interface LegacyTask {
  sourceId: string
  room_id: string | null
  name: string
  description: string
  due_at: CanonicalInstant
  completed: boolean
  source_type: "manual" | "csv" | "ai"
  duration_min: number | null
  column_index: number
  created_at: CanonicalInstant
}

export interface LegacyNote {
  sourceId: string
  title: string | null
  content: string
  source_type: "manual" | "ai"
  created_at: CanonicalInstant
  updated_at: CanonicalInstant
}

export interface LegacyImportRecords {
  tasks: LegacyTask[]
  notes: LegacyNote[]
}

type Members = Record<string, unknown>

/** Checks one member; throws what is wrong with it. */
type Rule<Value> = (value: unknown) => Value

/**
 * Lower case only: the ledger compares source identifiers as text, and one identifier in two
 * spellings would count as two.
 */
const UUID = /^[0-9a-f]{8}(?:-[0-9a-f]{4}){3}-[0-9a-f]{12}$/

/**
 * Carries a fault from a rule to memberReader, which turns it into the public error. A rule called
 * outside that reader would let it escape.
 */
class Problem extends Error {}

const uuid: Rule<string> = (value) => {
  if (typeof value !== "string" || !UUID.test(value)) throw new Problem("se esperaba un UUID")
  return value
}

const instant: Rule<CanonicalInstant> = (value) => {
  if (typeof value !== "string") throw new Problem("se esperaba un instante")
  try {
    return toCanonicalInstant(value)
  } catch (error) {
    // Only a bad instant becomes a fault of the data; any other error goes on unchanged.
    if (error instanceof InstantError) throw new Problem(error.message)
    throw error
  }
}

const boolean: Rule<boolean> = (value) => {
  if (typeof value !== "boolean") throw new Problem("se esperaba un booleano")
  return value
}

const text =
  (min: number, max: number): Rule<string> =>
  (value) => {
    if (typeof value !== "string") throw new Problem("se esperaba un texto")
    // Counts code points, as SQLite's length() does: "🌱" is 1 here, though its length property is
    // 2.
    const length = Array.from(value).length
    if (length < min || length > max) throw new Problem(`longitud fuera de ${min}..${max}`)
    return value
  }

const integer =
  (min: number, max: number): Rule<number> =>
  (value) => {
    // NaN fails both comparisons below, so "5", 1.5 and null get the same refusal as a number out
    // of range.
    const whole = Number.isInteger(value) ? (value as number) : Number.NaN
    if (!(whole >= min && whole <= max)) throw new Problem(`se esperaba un entero ${min}..${max}`)
    return whole
  }

const oneOf =
  <Value extends string>(...values: Value[]): Rule<Value> =>
  (value) => {
    if (!values.includes(value as Value)) throw new Problem("valor fuera de la lista admitida")
    return value as Value
  }

const orNull =
  <Value>(rule: Rule<Value>): Rule<Value | null> =>
  (value) =>
    value === null ? null : rule(value)

/**
 * Compares with the principal of the scope, so one record of another user refuses the whole
 * answer.
 */
const owner =
  ({ principalId }: OrganizerScope): Rule<unknown> =>
  (value) => {
    if (value !== principalId) throw new Problem("registro de otro principal")
    return value
  }

const refuse = (path: string, problem: string): never => {
  throw new OrganizerValidationError(`legacy ${path}: ${problem}`)
}

/** An object with exactly these members. */
function shaped(path: string, value: unknown, members: readonly string[]): Members {
  if (typeof value !== "object" || value === null || Array.isArray(value)) {
    return refuse(path, "se esperaba un objeto")
  }
  // Unknown members are reported before absent ones, and sorted so that the message doesn't depend
  // on their order in the answer.
  const extra = Object.keys(value).filter((name) => !members.includes(name))
  if (extra.length > 0) refuse(path, `campos no admitidos: ${extra.sort().join(", ")}`)
  // Looks for the key, not the value: a member that is null counts as present and is left to its
  // rule.
  const missing = members.filter((name) => !Object.hasOwn(value, name))
  if (missing.length > 0) refuse(path, `faltan campos: ${missing.join(", ")}`)
  return value as Members
}

const TASK_MEMBERS = [
  "column_index",
  "completed",
  "created_at",
  "description",
  "due_date",
  "duration_min",
  "name",
  "notified_at",
  "room_id",
  "source_type",
  "task_id",
  "user_id",
]

const NOTE_MEMBERS = [
  "content",
  "created_at",
  "note_id",
  "source_type",
  "title",
  "updated_at",
  "user_id",
]

/** Takes the service's answer whole or not at all. */
export function parseLegacyOrganizerExport(
  payload: unknown,
  scope: OrganizerScope,
): LegacyImportRecords {
  const { tasks, notes } = shaped("paquete", payload, ["notes", "tasks"])
  const records = {
    tasks: listed("tasks", tasks, (task, index) => parseTask(task, `tarea ${index}`, scope)),
    notes: listed("notes", notes, (note, index) => parseNote(note, `nota ${index}`, scope)),
  }
  // Tasks and notes are checked apart, since the ledger's key includes the kind. Two tasks with
  // one identifier give a set of 1 against a list of 2 and are refused.
  for (const kind of ["tasks", "notes"] as const) {
    const sources = records[kind].map(({ sourceId }) => sourceId)
    if (new Set(sources).size < sources.length) refuse(kind, "identificador de origen repetido")
  }
  return records
}

function listed<Item>(
  path: string,
  value: unknown,
  parse: (item: unknown, index: number) => Item,
): Item[] {
  // map passes the index from 0, which the callers put into the path, as in "tarea 0".
  return Array.isArray(value) ? value.map(parse) : refuse(path, "se esperaba una lista")
}

/**
 * Binds a record to its path, so a fault in due_date of the first task reads "legacy tarea
 * 0.due_date: ...".
 */
function memberReader(record: Members, path: string) {
  return <Value>(member: string, rule: Rule<Value>): Value => {
    try {
      return rule(record[member])
    } catch (error) {
      if (error instanceof Problem) return refuse(`${path}.${member}`, error.message)
      throw error
    }
  }
}

function parseTask(value: unknown, path: string, scope: OrganizerScope): LegacyTask {
  const read = memberReader(shaped(path, value, TASK_MEMBERS), path)
  // The owner is checked for its effect alone; the value isn't part of the result.
  read("user_id", owner(scope))
  // Must be null or a valid instant, but is then dropped: an imported task doesn't carry over
  // whether it was notified.
  read("notified_at", orNull(instant))
  return {
    sourceId: read("task_id", uuid),
    room_id: read("room_id", orNull(uuid)),
    name: read("name", text(1, 255)),
    description: read("description", text(1, 1024)),
    due_at: read("due_date", instant),
    completed: read("completed", boolean),
    source_type: read("source_type", oneOf("manual", "csv", "ai")),
    duration_min: read("duration_min", orNull(integer(0, 10_080))),
    column_index: read("column_index", integer(0, 49)),
    created_at: read("created_at", instant),
  }
}

function parseNote(value: unknown, path: string, scope: OrganizerScope): LegacyNote {
  // Works as for tasks, except that title may be null or empty and content has no upper limit.
  const read = memberReader(shaped(path, value, NOTE_MEMBERS), path)
  read("user_id", owner(scope))
  return {
    sourceId: read("note_id", uuid),
    title: read("title", orNull(text(0, 255))),
    content: read("content", text(1, Number.POSITIVE_INFINITY)),
    source_type: read("source_type", oneOf("manual", "ai")),
    created_at: read("created_at", instant),
    updated_at: read("updated_at", instant),
  }
}
