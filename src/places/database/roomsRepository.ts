/*
 * Stores areas as rows of `rooms`, with the layout as JSON in one column, and turns rows back into
 * records. Writes run in the caller's transaction when `tx` is given, otherwise in one of their
 * own, and throw to abandon it when a check fails. Saving a layout also updates the active flags
 * of the area's labels and connections, so these follow the objects present in the layout. The
 * device placement methods are merged into the same repository. The only state kept in memory is
 * the list of areas that the last listing couldn't read.
 */
import type { SqlExecutor, SqlRow, SqlTransaction, SqlValue } from "@/core/sqlite"
import {
  layoutObjectIds,
  normalizeRoomLayout,
  type RoomDimensions,
  type RoomLayout,
  readStoredLayout,
  type StoredRoomLayout,
  toStoredLayout,
} from "@/places/layout"
import { createDevicePlacements } from "./devicePlacements"
import { type AreaIcon, isAreaIcon } from "./model/areaIcons"

export type RoomMode = "2d" | "3d" | "video" | "simple"

export interface RoomRecord {
  id: string
  name: string
  mode: RoomMode
  icon: AreaIcon | null
  start_date: string | null
  created_at: string
  updated_at: string
  layout_version: number
  layout: StoredRoomLayout
}

export interface CreateRoomInput {
  name: string
  mode: RoomMode
  icon?: AreaIcon | null
  start_date?: string | null
  dimensions?: RoomDimensions
}

/** A member that is present without a value clears the field. */
export interface RoomPatch {
  name?: string
  start_date?: string | null
  icon?: AreaIcon | null
}

export interface RoomsClock {
  uuid: () => string
  now: () => string
}

export type RoomsRepository = ReturnType<typeof createRoomsRepository>

export function createRoomsRepository(db: SqlExecutor, { uuid, now }: RoomsClock) {
  // Belongs to this repository instance and is empty until `listRooms` has run.
  let quarantine: string[] = []

  return {
    /** Leaves out, and remembers, the areas whose layout cannot be read. */
    async listRooms(): Promise<RoomRecord[]> {
      // The id breaks ties between areas created at the same time, which keeps the order stable.
      const rows = await db.all("SELECT * FROM rooms ORDER BY created_at, id")
      const unreadable: string[] = []
      // Each row is read in its own `try`, so one broken layout costs one area and not the whole
      // list.
      const rooms = rows.flatMap((row) => {
        try {
          return [readRoom(row)]
        } catch {
          unreadable.push(String(row.id))
          return []
        }
      })
      // Replaced as a whole, not added to, so a repaired area leaves the quarantine at the next
      // listing.
      quarantine = unreadable
      return rooms
    },

    // Hands out a copy, so callers can't alter the remembered list.
    quarantinedIds: (): string[] => [...quarantine],

    async getRoom(id: string, tx?: SqlTransaction): Promise<RoomRecord | null> {
      const [row] = await (tx ?? db).all("SELECT * FROM rooms WHERE id = ?", [id])
      // Unlike `listRooms`, this lets the error through when the layout can't be read; null means
      // only that there is no such row.
      return row ? readRoom(row) : null
    },

    /** Also true of an area whose layout can't be read. */
    hasRoom: (id: string): Promise<boolean> => hasRoom(db, id),

    async createRoom(input: CreateRoomInput, tx?: SqlTransaction): Promise<RoomRecord> {
      const icon = input.icon ?? null
      requireKnownIcon(icon)
      // Read once, so that both timestamps of a new area are equal.
      const time = now()
      const room: RoomRecord = {
        id: uuid(),
        name: input.name,
        mode: input.mode,
        icon,
        start_date: input.start_date ?? null,
        created_at: time,
        updated_at: time,
        layout_version: 1,
        layout: toStoredLayout(normalizeRoomLayout({ version: 2, dimensions: input.dimensions })),
      }
      await (tx ?? db).transaction((work) =>
        work.run(
          `INSERT INTO rooms
             (id, name, mode, start_date, created_at, updated_at, layout_version, layout_json, icon)
             VALUES (?, ?, ?, ?, ?, ?, ?, ?, ?)`,
          [
            room.id,
            room.name,
            room.mode,
            room.start_date,
            room.created_at,
            room.updated_at,
            room.layout_version,
            JSON.stringify(room.layout),
            room.icon,
          ],
        ),
      )
      return room
    },

    async updateRoom(id: string, patch: RoomPatch, tx?: SqlTransaction): Promise<void> {
      requireKnownIcon(patch.icon ?? null)
      // Only the named columns enter the statement. A patch of `{ icon: "sun" }` gives `SET icon =
      // ?, updated_at = ?` with the values "sun", the time and the id. The assignments are fixed
      // strings; what the caller supplies goes through placeholders.
      const changes: [assignment: string, value: SqlValue][] = []
      // The name can't be cleared: a missing or undefined one is skipped.
      if (patch.name != null) changes.push(["name = ?", patch.name])
      // Tests for the key, not the value, because `undefined` here means clear and an absent key
      // means keep.
      if ("start_date" in patch) changes.push(["start_date = ?", patch.start_date ?? null])
      if ("icon" in patch) changes.push(["icon = ?", patch.icon ?? null])
      // Added unconditionally, which also keeps the SET list from being empty for an empty patch.
      changes.push(["updated_at = ?", now()])
      await (tx ?? db).transaction(async (work) => {
        // An UPDATE that matches no row succeeds silently, so a missing area has to be detected
        // first.
        await requireRoom(work, id)
        await work.run(
          `UPDATE rooms SET ${changes.map(([assignment]) => assignment).join(", ")} WHERE id = ?`,
          [...changes.map(([, value]) => value), id],
        )
      })
    },

    async saveLayout(
      id: string,
      layout: RoomLayout | StoredRoomLayout,
      tx?: SqlTransaction,
    ): Promise<void> {
      // Runs before the transaction opens, so a layout that can't be read fails without touching
      // the database.
      const stored = readStoredLayout(layout)
      await (tx ?? db).transaction(async (work) => {
        await requireRoom(work, id)
        // Must come before the update and in the same transaction, so that the paths checked are
        // the ones registered when the layout is written.
        await requireRegisteredPaths(work, id, stored)
        await work.run("UPDATE rooms SET layout_json = ?, updated_at = ? WHERE id = ?", [
          JSON.stringify(stored),
          now(),
          id,
        ])
        // Uses the ids of the layout just written; without this, labels of removed objects would
        // still count as active.
        await refreshActiveFlags(work, id, layoutObjectIds(stored))
      })
    },

    async deleteRoom(id: string, tx?: SqlTransaction): Promise<void> {
      // Deleting an unknown id is not an error, unlike updating one.
      await (tx ?? db).transaction((work) => work.run("DELETE FROM rooms WHERE id = ?", [id]))
    },

    ...createDevicePlacements(db),
  }
}

/**
 * Throws when `layout_json` isn't valid JSON or `readStoredLayout` refuses it; mode and icon are
 * cast without a check.
 */
function readRoom(row: SqlRow): RoomRecord {
  return {
    id: String(row.id),
    name: String(row.name),
    mode: String(row.mode) as RoomMode,
    icon: row.icon == null ? null : (String(row.icon) as AreaIcon),
    start_date: row.start_date == null ? null : String(row.start_date),
    created_at: String(row.created_at),
    updated_at: String(row.updated_at),
    layout_version: Number(row.layout_version),
    layout: readStoredLayout(JSON.parse(String(row.layout_json))),
  }
}

function requireKnownIcon(icon: string | null): void {
  if (icon !== null && !isAreaIcon(icon)) throw new Error(`icono de Área desconocido: ${icon}`)
}

async function hasRoom(db: Pick<SqlTransaction, "all">, id: string): Promise<boolean> {
  return (await db.all("SELECT 1 FROM rooms WHERE id = ?", [id])).length > 0
}

async function requireRoom(db: SqlTransaction, id: string): Promise<void> {
  if (!(await hasRoom(db, id))) throw new Error("sala no existe")
}

async function requireRegisteredPaths(
  db: SqlTransaction,
  roomId: string,
  layout: StoredRoomLayout,
): Promise<void> {
  // Decorations without a path drop out here, and a layout with none left skips the query.
  const paths = layout.decorations.flatMap((decoration) => decoration.path ?? [])
  if (paths.length === 0) return
  const rows = await db.all("SELECT path FROM room_files WHERE room_id = ?", [roomId])
  const registered = new Set(rows.map((row) => row.path))
  const missing = paths.find((path) => !registered.has(path))
  if (missing !== undefined) throw new Error(`path sin registrar: ${missing}`)
}

/** Labels and connections rest while their objects are away and return with them. */
async function refreshActiveFlags(
  db: SqlTransaction,
  roomId: string,
  objectIds: ReadonlySet<string>,
): Promise<void> {
  const labels = await db.all<{ object_id: string; active: number }>(
    "SELECT object_id, active FROM room_object_labels WHERE room_id = ?",
    [roomId],
  )
  for (const { object_id, active } of labels) {
    // Gives 1 or 0 to match the stored column, so the comparison below can skip rows that are
    // already right.
    const next = Number(objectIds.has(object_id))
    if (next === active) continue
    await db.run("UPDATE room_object_labels SET active = ? WHERE room_id = ? AND object_id = ?", [
      next,
      roomId,
      object_id,
    ])
  }
  const connections = await db.all<{
    id: string
    from_object_id: string
    to_object_id: string
    active: number
  }>("SELECT id, from_object_id, to_object_id, active FROM room_connections WHERE room_id = ?", [
    roomId,
  ])
  for (const { id, from_object_id, to_object_id, active } of connections) {
    // A connection needs both ends. With only `b` in the layout, one from `a` to `b` gets 0, and
    // it returns to 1 once `a` is back.
    const next = Number(objectIds.has(from_object_id) && objectIds.has(to_object_id))
    if (next === active) continue
    await db.run("UPDATE room_connections SET active = ? WHERE room_id = ? AND id = ?", [
      next,
      roomId,
      id,
    ])
  }
}
