import { z } from "zod"
import type { RoomScene } from "@/places/database"
import { normalizeRoomLayout } from "@/places/layout"
import type { PendingRoomLayout } from "./pendingLayout"

export interface UnsavedLayout extends PendingRoomLayout {
  editedAt: string
}

const text = z.string()
const label = z.object({ objectId: text, prefix: text, seq: z.int(), label: text })
const connection = z.object({
  id: text,
  fromObjectId: text,
  fromPort: text,
  toObjectId: text,
  toPort: text,
})

const scene: z.ZodType<RoomScene> = z.object({
  labels: z.array(label),
  retired: z.array(label),
  counters: z.array(z.object({ prefix: text, maxSeq: z.int() })),
  connections: z.array(connection),
  retiredConnections: z.array(connection),
  myList: z.array(z.object({ slug: text, quantity: z.int() })).optional(),
  deletedConnections: z.array(text).optional(),
})

const unsavedLayout = z.object({
  roomId: text,
  editedAt: text,
  layout: z.record(text, z.unknown()).transform(normalizeRoomLayout),
  // The plan is worth saving without what can't be read beside it.
  scene: scene.optional().catch(undefined),
})

/** What can be read of the plans that an earlier page left unsaved. */
export function readUnsavedLayouts(stored: unknown): UnsavedLayout[] {
  if (!Array.isArray(stored)) return []
  return stored.flatMap((entry) => unsavedLayout.safeParse(entry).data ?? [])
}
