/*
 * Checks the editor's cable messages and keeps track of the cables they describe. readCableMessage
 * tests the form of a message and then whether it fits the cables known so far; applyToCables
 * expects an operation that passed both and returns a new list. The next message has to be read
 * against that new list, so the order of the log matters.
 */
import { z } from "zod"
import type { Point3 } from "@/places/layout"
import { type MessageBody, nonBlank, vector } from "./messages"

/** A cable the editor drew: known only while its log is read. */
export interface LogCable {
  cableId: string
  points: readonly Point3[]
}

const cableId = nonBlank
/**
 * The message type, the operation type and isCableMessage all derive from this table. A new entry
 * also needs a case in applyToCables.
 */
const rules = {
  "cable.created": z.object({
    type: z.literal("cable.created"),
    cableId,
    circuitId: nonBlank,
    section: z.number().min(0.1).max(500),
    points: z.array(vector).min(1).max(32),
  }),
  "cable.point_moved": z.object({
    type: z.literal("cable.point_moved"),
    cableId,
    pointIndex: z.int().min(0),
    position: vector,
  }),
  "cable.deleted": z.object({ type: z.literal("cable.deleted"), cableId }),
}

export type CableMessageType = keyof typeof rules
export type CableOperation = z.infer<(typeof rules)[CableMessageType]>

export function isCableMessage(type: string): type is CableMessageType {
  // Looks at own keys, so an inherited name such as "toString" isn't taken for a message type.
  return Object.hasOwn(rules, type)
}

export function readCableMessage(
  type: CableMessageType,
  body: MessageBody,
  cables: readonly LogCable[],
): CableOperation | null {
  const operation = rules[type].safeParse(body).data
  if (!operation) return null
  const known = cables.find((cable) => cable.cableId === operation.cableId)
  // A new cable needs an id that isn't in use; deleting a cable frees its id for a later one.
  if (operation.type === "cable.created") return known ? null : operation
  if (!known) return null
  // A cable with two points accepts the indexes 0 and 1; 2 is refused. Without this check the move
  // would change nothing, yet pass as applied.
  const isOutside =
    operation.type === "cable.point_moved" && operation.pointIndex >= known.points.length
  return isOutside ? null : operation
}

export function applyToCables(cables: readonly LogCable[], operation: CableOperation): LogCable[] {
  switch (operation.type) {
    case "cable.created":
      return [...cables, { cableId: operation.cableId, points: operation.points }]
    case "cable.point_moved":
      // Copies the cable and its points instead of editing them, so the earlier list stays as it
      // was.
      return cables.map((cable) =>
        cable.cableId === operation.cableId
          ? {
              ...cable,
              points: cable.points.map((point, index) =>
                index === operation.pointIndex ? operation.position : point,
              ),
            }
          : cable,
      )
    case "cable.deleted":
      return cables.filter((cable) => cable.cableId !== operation.cableId)
  }
}
