/*
 * Loads and saves an area's layout together with its scene: labels, counters, connections and
 * shopping list. A save stores the layout first, reads the stored scene, sanitizes the incoming
 * one against it and then writes the merged result. All of this happens in one transaction, so an
 * error at any step undoes the layout too. Labels, connections and the list are rewritten by
 * deleting the area's rows and inserting the merged set, which is why the old rows must be in
 * memory beforehand. Counters are only raised.
 */
import type { SqlExecutor, SqlTransaction } from "@/core/sqlite"
import { layoutObjectIds, type RoomLayout, type StoredRoomLayout } from "@/places/layout"
import { type SceneDropCounts, sanitizeRoomScene } from "./model/sanitizeScene"
import type {
  LabelCounter,
  MyListItem,
  ObjectLabel,
  RoomConnection,
  RoomScene,
} from "./model/scene"
import type { RoomRecord, RoomsRepository } from "./roomsRepository"

/**
 * A scene read from the database always has a list, possibly empty; in an incoming scene it may be
 * missing.
 */
type StoredScene = RoomScene & { myList: MyListItem[] }

export interface RoomSceneRepository {
  loadRoomScene(
    roomId: string,
    tx?: SqlTransaction,
  ): Promise<{ room: RoomRecord; scene: RoomScene } | null>
  /** Saves layout and scene together or not at all. */
  saveRoomScene(
    roomId: string,
    layout: RoomLayout | StoredRoomLayout,
    scene: RoomScene,
    tx?: SqlTransaction,
  ): Promise<SceneDropCounts>
}

export function createRoomSceneRepository(
  db: SqlExecutor,
  rooms: Pick<RoomsRepository, "getRoom" | "saveLayout">,
  now: () => string,
): RoomSceneRepository {
  return {
    // Room and scene are read in one transaction, so that they describe the same state.
    loadRoomScene: (roomId, tx) =>
      (tx ?? db).transaction(async (work) => {
        const room = await rooms.getRoom(roomId, work)
        // An unknown area gives null, and its scene isn't read.
        return room && { room, scene: await readScene(work, roomId) }
      }),

    saveRoomScene: (roomId, layout, incoming, tx) =>
      (tx ?? db).transaction(async (work) => {
        // Has to come first: it throws for a missing area or an unregistered path, and it
        // refreshes the active flags that `readScene` then uses to split labels and connections.
        await rooms.saveLayout(roomId, layout, work)
        const stored = await readScene(work, roomId)
        // Retired labels are passed along with active ones, so that resting labels are also known
        // when the incoming ones are judged.
        const { scene, dropped } = sanitizeRoomScene(
          incoming,
          layoutObjectIds(layout),
          [...stored.labels, ...stored.retired],
          stored.counters,
        )
        await writeLabels(work, roomId, scene, stored)
        await writeCounters(work, roomId, scene.counters, stored.counters)
        await writeConnections(work, roomId, scene, stored)
        // An undefined list leaves the stored one alone; an empty array is truthy and therefore
        // clears it.
        if (scene.myList) await writeMyList(work, roomId, scene.myList, now())
        return dropped
      }),
  }
}

async function readScene(db: SqlTransaction, roomId: string): Promise<StoredScene> {
  const labels = await db.all<{
    object_id: string
    prefix: string
    seq: number
    label: string
    active: number
  }>(
    `SELECT object_id, prefix, seq, label, active FROM room_object_labels
       WHERE room_id = ? ORDER BY prefix, seq, object_id`,
    [roomId],
  )
  const counters = await db.all<{ prefix: string; max_seq: number }>(
    "SELECT prefix, max_seq FROM room_label_counters WHERE room_id = ? ORDER BY prefix",
    [roomId],
  )
  const connections = await db.all<{
    id: string
    from_object_id: string
    from_port: string
    to_object_id: string
    to_port: string
    active: number
  }>(
    `SELECT id, from_object_id, from_port, to_object_id, to_port, active FROM room_connections
       WHERE room_id = ? ORDER BY id`,
    [roomId],
  )
  const myList = await db.all<MyListItem>(
    "SELECT slug, quantity FROM room_my_list WHERE room_id = ? ORDER BY position",
    [roomId],
  )
  // Splits rows that were fetched once by their flag, keeping the order of the query.
  const readLabels = (active: number): ObjectLabel[] =>
    labels
      .filter((row) => row.active === active)
      .map(({ object_id, prefix, seq, label }) => ({ objectId: object_id, prefix, seq, label }))
  const readConnections = (active: number): RoomConnection[] =>
    connections
      .filter((row) => row.active === active)
      .map((row) => ({
        id: row.id,
        fromObjectId: row.from_object_id,
        fromPort: row.from_port,
        toObjectId: row.to_object_id,
        toPort: row.to_port,
      }))
  return {
    labels: readLabels(1),
    retired: readLabels(0),
    counters: counters.map(({ prefix, max_seq }) => ({ prefix, maxSeq: max_seq })),
    connections: readConnections(1),
    retiredConnections: readConnections(0),
    myList,
  }
}

/** Given labels are never lost: what the new scene does not name rests as retired. */
async function writeLabels(
  db: SqlTransaction,
  roomId: string,
  scene: RoomScene,
  stored: RoomScene,
): Promise<void> {
  // An object has one label at most across both groups: an active one in the new scene wins over
  // any retired one.
  const active = new Set(scene.labels.map((label) => label.objectId))
  const retired = new Map<string, ObjectLabel>()
  // The first label found for an object is kept, so stored ones outrank those sent as retired. If
  // "Lamp 1" is stored for `a` and the scene retires "Lamp 2" for it, "Lamp 1" remains.
  for (const label of [...stored.labels, ...stored.retired, ...scene.retired]) {
    if (!active.has(label.objectId) && !retired.has(label.objectId)) {
      retired.set(label.objectId, label)
    }
  }
  const insert = (label: ObjectLabel, isActive: 0 | 1) =>
    db.run(
      `INSERT INTO room_object_labels (room_id, object_id, prefix, seq, label, active)
         VALUES (?, ?, ?, ?, ?, ?)`,
      [roomId, label.objectId, label.prefix, label.seq, label.label, isActive],
    )
  // Cleared only after the merge above, and `stored` was read earlier, so nothing is lost by the
  // delete.
  await db.run("DELETE FROM room_object_labels WHERE room_id = ?", [roomId])
  for (const label of scene.labels) await insert(label, 1)
  for (const label of retired.values()) await insert(label, 0)
}

async function writeCounters(
  db: SqlTransaction,
  roomId: string,
  counters: readonly LabelCounter[],
  stored: readonly LabelCounter[],
): Promise<void> {
  const before = new Map(stored.map(({ prefix, maxSeq }) => [prefix, maxSeq]))
  for (const { prefix, maxSeq } of counters) {
    // A counter never falls: with 5 stored and 1 sent, 5 is written. Prefixes that the scene
    // doesn't mention keep their rows.
    await db.run(
      "INSERT OR REPLACE INTO room_label_counters (room_id, prefix, max_seq) VALUES (?, ?, ?)",
      [roomId, prefix, Math.max(maxSeq, before.get(prefix) ?? 0)],
    )
  }
}

/** A stored connection that the new scene does not mention stays, unless it was deleted. */
async function writeConnections(
  db: SqlTransaction,
  roomId: string,
  scene: RoomScene,
  stored: RoomScene,
): Promise<void> {
  const deleted = new Set(scene.deletedConnections)
  const survives = ({ id }: RoomConnection) => !deleted.has(id)
  // Listed by precedence: what the scene says about an id comes before what is stored, so a
  // connection retired by the scene isn't revived by its active stored row. Deletions filter only
  // the stored lists.
  const candidates: [RoomConnection[], 0 | 1][] = [
    [scene.connections, 1],
    [scene.retiredConnections, 0],
    [stored.connections.filter(survives), 1],
    [stored.retiredConnections.filter(survives), 0],
  ]
  await db.run("DELETE FROM room_connections WHERE room_id = ?", [roomId])
  const written = new Set<string>()
  for (const [connections, active] of candidates) {
    for (const connection of connections) {
      // The first occurrence of an id wins, so each id is inserted once with the flag of its
      // group.
      if (written.has(connection.id)) continue
      written.add(connection.id)
      await db.run(
        `INSERT INTO room_connections
           (room_id, id, from_object_id, from_port, to_object_id, to_port, active)
           VALUES (?, ?, ?, ?, ?, ?, ?)`,
        [
          roomId,
          connection.id,
          connection.fromObjectId,
          connection.fromPort,
          connection.toObjectId,
          connection.toPort,
          active,
        ],
      )
    }
  }
}

async function writeMyList(
  db: SqlTransaction,
  roomId: string,
  items: readonly MyListItem[],
  time: string,
): Promise<void> {
  // Must be read before the delete below, because the old times survive only in these rows.
  const rows = await db.all<MyListItem & { added_at: string; updated_at: string }>(
    "SELECT slug, quantity, added_at, updated_at FROM room_my_list WHERE room_id = ?",
    [roomId],
  )
  const before = new Map(rows.map((row) => [row.slug, row]))
  await db.run("DELETE FROM room_my_list WHERE room_id = ?", [roomId])
  for (const [position, { slug, quantity }] of items.entries()) {
    // An item that stays keeps `added_at`, and keeps `updated_at` only if its quantity is the
    // same. Going from 1 to 3 sets a new `updated_at`; a change of position alone does not. A new
    // slug gets `time` for both.
    const known = before.get(slug)
    await db.run(
      `INSERT INTO room_my_list (room_id, slug, quantity, position, added_at, updated_at)
         VALUES (?, ?, ?, ?, ?, ?)`,
      [
        roomId,
        slug,
        quantity,
        position,
        known?.added_at ?? time,
        known?.quantity === quantity ? known.updated_at : time,
      ],
    )
  }
}
