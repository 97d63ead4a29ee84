/*
 * Replays the editor's log on a room's objects and scene and reports how complete that log was.
 * Entries are put in order by seq, then applied one at a time to a shared progress record, so a
 * message sees what the earlier ones did. Messages that don't fit are skipped and the rest still
 * applies. Gaps, refusals, unreadable entries and a lost end are gathered beside the new state,
 * and isSpatialLogLost sums them up in one answer.
 */
import { z } from "zod"
import { EMPTY_ROOM_SCENE, type RoomScene } from "@/places/database"
import type { Point3, RoomObject } from "@/places/layout"
import { applyToCables, isCableMessage, type LogCable, readCableMessage } from "./cableMessages"
import {
  type LogEntry,
  nonBlank,
  objectLabel,
  parseSpatialMessage,
  type SpatialEnvelope,
} from "./messages"
import {
  applyToObjects,
  isObjectMessage,
  type ObjectMessageType,
  readObjectMessage,
} from "./objectMessages"
import {
  applySceneMessage,
  isSameLabel,
  isSceneMessage,
  offerLabel,
  retireObject,
} from "./sceneMessages"

const ruleRejection = z.object({ attempted: nonBlank, ruleId: nonBlank, message: nonBlank })
export type RuleRejection = z.infer<typeof ruleRejection>

/**
 * A jump in the numbering: expected 3 and found 4 means that entry 3 didn't arrive.
 */
export interface LogGap {
  expected: number
  found: number
}

export interface SpatialLogResult {
  /** The list passed in when no message changed it. */
  objects: RoomObject[]
  /** The scene passed in when no message changed it. */
  scene: RoomScene
  /**
   * Compared by identity, so a step that changes nothing has to hand back the same scene object.
   */
  sceneChanged: boolean
  /**
   * True when a version 3 log doesn't end with a valid closing message.
   */
  tailLost: boolean
  /**
   * Includes objects deleted during the log, with the place they had last; updateCableFallbacks
   * relies on that.
   */
  lastObjectPositions: ReadonlyMap<string, Point3>
  ruleRejections: RuleRejection[]
  gaps: LogGap[]
  sceneRejectedCount: number
  /**
   * Counts entries without a usable seq as well as those that have one but fail the envelope check
   * or belong to another area.
   */
  unreadableCount: number
  sessionClosed: boolean
}

/**
 * The state that the messages change in turn. Its cables start empty and aren't part of the
 * result: they serve to check later cable messages of the same log.
 */
interface Progress {
  objects: RoomObject[]
  scene: RoomScene
  cables: LogCable[]
  positions: Map<string, Point3>
  ruleRejections: RuleRejection[]
  sceneRejected: number
  closedAt: number | null
}

/** Repeats in the area what the grower did in the 3D editor. */
export function applySpatialLog(
  objects: RoomObject[],
  areaId: string,
  messages: readonly unknown[],
  scene: RoomScene = EMPTY_ROOM_SCENE,
): SpatialLogResult {
  // Entries without a usable seq drop out here. flatMap makes a new array, so sorting leaves the
  // caller's messages in their order.
  const entries = messages
    .flatMap((raw) => parseSpatialMessage(raw, areaId) ?? [])
    .sort((a, b) => a.seq - b.seq)
  // Unreadable entries aren't applied, but they stay in entries, where they prevent a false gap.
  const readable = entries.flatMap(({ envelope }) => envelope ?? [])
  const progress: Progress = {
    objects,
    scene,
    cables: [],
    positions: new Map(),
    ruleRejections: [],
    sceneRejected: 0,
    closedAt: null,
  }
  for (const envelope of readable) applyMessage(progress, envelope)

  // The closing message must be the very last entry; even an unreadable one after it means that
  // the session isn't closed.
  const sessionClosed = progress.closedAt !== null && progress.closedAt === entries.at(-1)?.seq
  const mustClose = readable.some(({ body }) => body.protocolVersion === 3)
  return {
    objects: progress.objects,
    scene: progress.scene,
    sceneChanged: progress.scene !== scene,
    tailLost: mustClose && !sessionClosed,
    lastObjectPositions: progress.positions,
    ruleRejections: progress.ruleRejections,
    gaps: findGaps(entries),
    sceneRejectedCount: progress.sceneRejected,
    unreadableCount: messages.length - readable.length,
    sessionClosed,
  }
}

/**
 * With expectsSessionClosed a version 2 log needs its closing message too. Rule rejections don't
 * count as loss.
 */
export function isSpatialLogLost(result: SpatialLogResult, expectsSessionClosed = false): boolean {
  return (
    result.gaps.length > 0 ||
    result.tailLost ||
    result.sceneRejectedCount > 0 ||
    result.unreadableCount > 0 ||
    (expectsSessionClosed && !result.sessionClosed)
  )
}

function findGaps(entries: readonly LogEntry[]): LogGap[] {
  return entries.flatMap(({ seq: found }, index) => {
    // The first entry is expected to be 1, so a log starting at 3 gives expected 1, found 3. A
    // repeated number is reported as well: 4 after 4 gives expected 5, found 4.
    const expected = (entries[index - 1]?.seq ?? 0) + 1
    return found === expected ? [] : [{ expected, found }]
  })
}

function applyMessage(progress: Progress, envelope: SpatialEnvelope): void {
  const { type, body, seq } = envelope
  if (isObjectMessage(type)) {
    applyObjectMessage(progress, type, envelope)
  } else if (isCableMessage(type)) {
    // A cable message that doesn't fit is passed over without being counted.
    const operation = readCableMessage(type, body, progress.cables)
    if (operation) progress.cables = applyToCables(progress.cables, operation)
  } else if (isSceneMessage(type)) {
    // Looks at the objects as they are at this point of the log, not as they were at its start.
    const isPresent = (objectId: string) => progress.objects.some(({ id }) => id === objectId)
    const next = applySceneMessage(type, progress.scene, body, isPresent)
    if (next) progress.scene = next
    else progress.sceneRejected += 1
  } else if (type === "session.closed") {
    // The message has to name the entry right before it: with seq 8, lastSeq must be 7.
    if (body.lastSeq === seq - 1) progress.closedAt = seq
    else progress.sceneRejected += 1
  } else {
    const rejection = ruleRejection.safeParse(body).data
    if (rejection) progress.ruleRejections.push(rejection)
  }
}

function applyObjectMessage(
  progress: Progress,
  type: ObjectMessageType,
  { body }: SpatialEnvelope,
): void {
  const operation = readObjectMessage(type, body, progress.objects)
  const offersLabel =
    (type === "object.created" || type === "object.duplicated") && body.label != null
  // A malformed label becomes undefined; the object is still created, and the refusal is counted
  // at the end.
  const offer = offersLabel ? objectLabel.safeParse(body.label).data : undefined

  if (operation) {
    const { objectId } = operation
    const positionOf = () => progress.objects.find(({ id }) => id === objectId)?.position
    // Read before the change, since a deletion takes the object and its position away.
    const before = positionOf()
    progress.objects = applyToObjects(progress.objects, operation)
    if (type === "object.deleted") progress.scene = retireObject(progress.scene, objectId)
    // When offerLabel refuses, the scene stays as it is.
    if (offer) progress.scene = offerLabel(progress.scene, objectId, offer) ?? progress.scene
    const position = positionOf() ?? before
    if (position) progress.positions.set(objectId, position)
  }
  if (!offersLabel) return
  // Judges by the label the object has in the end. A repeated creation with the label it already
  // carries isn't counted, while a creation whose label was malformed or went to another object
  // is.
  const given = progress.scene.labels.find(({ objectId }) => objectId === body.objectId)
  if (!offer || !given || !isSameLabel(given, offer)) progress.sceneRejected += 1
}
