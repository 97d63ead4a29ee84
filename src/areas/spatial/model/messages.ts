/*
 * Does the first reading of a raw log entry and holds the schemas that the readers of the message
 * kinds share. parseSpatialMessage settles the entry's place, version, area and type; the members
 * that belong to the type stay unchecked in the body, for those readers to test.
 */
import { z } from "zod"

const SPATIAL_PROTOCOL_VERSIONS = [2, 3] as const

export const SPATIAL_MESSAGE_TYPES = [
  "object.moved",
  "object.created",
  "object.duplicated",
  "object.deleted",
  "object.bound",
  "object.unbound",
  "object.air_role",
  "object.labeled",
  "connection.created",
  "connection.deleted",
  "cable.created",
  "cable.point_moved",
  "cable.deleted",
  "rule.rejected",
  "session.closed",
  "mylist.added",
  "mylist.removed",
  "mylist.placed",
] as const
export type SpatialMessageType = (typeof SPATIAL_MESSAGE_TYPES)[number]

export type MessageBody = Readonly<Record<string, unknown>>

export interface SpatialEnvelope {
  seq: number
  type: SpatialMessageType
  /** The whole entry: the members of its type stand beside those of the envelope. */
  body: MessageBody
}

export interface LogEntry {
  seq: number
  /** Null for an entry that has its place in the log but can't be read. */
  envelope: SpatialEnvelope | null
}

/**
 * Kept apart from the envelope check, so an entry that is otherwise broken can still hold its
 * place in the numbering.
 */
const placed = z.object({ seq: z.number().int().positive() })
const readable = z.object({
  protocolVersion: z.literal(SPATIAL_PROTOCOL_VERSIONS),
  areaId: z.string(),
  type: z.enum(SPATIAL_MESSAGE_TYPES),
})

export function parseSpatialMessage(raw: unknown, areaId: string): LogEntry | null {
  const seq = placed.safeParse(raw).data?.seq
  // Without a positive whole seq, as with 0, 1.5 or a text, the entry has no place and is dropped.
  if (seq === undefined) return null
  const head = readable.safeParse(raw).data
  // A failed check leaves head undefined, so this one comparison catches both a malformed envelope
  // and another area.
  if (head?.areaId !== areaId) return { seq, envelope: null }
  // The body is the raw entry because head has lost the members that its schema doesn't name.
  return { seq, envelope: { seq, type: head.type, body: raw as MessageBody } }
}

/**
 * Refuses text made of spaces but doesn't trim: " a " passes with its spaces.
 */
export const nonBlank = z.string().refine((text) => text.trim() !== "")

/**
 * Turns [1, 2, 3] into x 1, y 2, z 3; a list of any other length fails.
 */
export const vector = z
  .tuple([z.number(), z.number(), z.number()])
  .transform(([x, y, z]) => ({ x, y, z }))

/**
 * Trimming comes before the length check, so " F3 " becomes "F3" and a blank text is refused.
 */
export const objectLabel = z.object({
  prefix: z.string().trim().min(1).max(40),
  seq: z.int().min(1),
  label: z.string().trim().min(1).max(40),
})
export type LabelOffer = z.infer<typeof objectLabel>
