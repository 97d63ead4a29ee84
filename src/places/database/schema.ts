/*
 * Derives the database name of a user and holds the ordered migrations that build the area tables
 * up to version 8. Each migration starts from the tables its predecessor left, so their order and
 * their old statements matter. SQLite cannot change a CHECK or a primary key in place, which is
 * why versions 2, 5 and 8 build a new table, copy the rows, drop the old table and rename. Tables
 * that belong to a room share one column definition, whose cascade removes their rows together
 * with the room.
 */
import type { Migration, SqlTransaction } from "@/core/sqlite"

/** Bytes and not characters, so that any user id gives a valid file name. */
export function areasDatabaseName(userId: string): string {
  // Without this check the result would be the bare prefix, one shared name for every caller that
  // has no user id.
  if (!userId) throw new Error("uid vacío")
  const bytes = new TextEncoder().encode(userId)
  // Each byte becomes exactly two hexadecimal digits, so "42" gives areas_3432. Without the
  // padding, the bytes 01 11 and 11 01 would both be written as 111 and two users could share a
  // name.
  return `areas_${Array.from(bytes, (byte) => byte.toString(16).padStart(2, "0")).join("")}`
}

/**
 * The cascade works on connections where SQLite enforces foreign keys. Old and new migrations
 * share this text, so editing it also changes the tables that earlier versions create.
 */
const OF_AREA = "room_id TEXT NOT NULL REFERENCES rooms(id) ON DELETE CASCADE"
/**
 * The primary key alone would let two rooms hold the same device; this index limits a device to
 * one room. There is no IF NOT EXISTS, so it has to run after the old room_devices was dropped,
 * which removes the index of the same name with it.
 */
const ROOM_DEVICES_INDEX = "CREATE UNIQUE INDEX idx_room_devices_device ON room_devices(device_id)"
/**
 * The key spans all three columns, so a room may have several files of one kind but not the same
 * path twice within that kind. Versions 1 and 5 both use this text.
 */
const ROOM_FILES_COLUMNS = `(
  ${OF_AREA},
  kind TEXT NOT NULL,
  path TEXT NOT NULL,
  PRIMARY KEY (room_id, kind, path)
)`

/**
 * Runs the statements one after another, since later ones need the tables of earlier ones. The
 * first failure rejects and leaves the rest unrun.
 */
async function runAll(db: Pick<SqlTransaction, "run">, statements: string[]): Promise<void> {
  for (const sql of statements) await db.run(sql)
}

/**
 * Keep the entries in ascending order and add new ones at the end, because the schema version is
 * taken from the last entry.
 */
export const AREAS_MIGRATIONS: Migration[] = [
  {
    version: 1,
    // IF NOT EXISTS lets this step pass over tables that are already there, whatever their columns
    // are. That is why version 2 looks at the real columns of room_devices before it changes them.
    up: (db) =>
      runAll(db, [
        `CREATE TABLE IF NOT EXISTS schema_migrations (
          version INTEGER PRIMARY KEY,
          applied_at TEXT NOT NULL
        )`,
        `CREATE TABLE IF NOT EXISTS rooms (
          id TEXT PRIMARY KEY,
          name TEXT NOT NULL,
          mode TEXT NOT NULL CHECK (mode IN ('2d','3d','video')),
          start_date TEXT,
          created_at TEXT NOT NULL,
          updated_at TEXT NOT NULL,
          layout_version INTEGER NOT NULL DEFAULT 1,
          layout_json TEXT NOT NULL
        )`,
        `CREATE TABLE IF NOT EXISTS room_devices (
          ${OF_AREA},
          device_uuid TEXT NOT NULL,
          PRIMARY KEY (room_id, device_uuid)
        )`,
        "CREATE UNIQUE INDEX IF NOT EXISTS idx_room_devices_device ON room_devices(device_uuid)",
        `CREATE TABLE IF NOT EXISTS devices_snapshot (
          uuid TEXT PRIMARY KEY,
          name TEXT NOT NULL,
          meta_json TEXT NOT NULL,
          last_telemetry_json TEXT,
          telemetry_at TEXT,
          updated_at TEXT NOT NULL
        )`,
        `CREATE TABLE IF NOT EXISTS room_files ${ROOM_FILES_COLUMNS}`,
      ]),
  },
  {
    version: 2,
    up: async (db) => {
      const info = await db.all("PRAGMA table_info(room_devices)")
      const columns = new Set(info.map((column) => column.name))
      // The table already has the new shape. Going on would fail, because the copy reads
      // device_uuid.
      if (columns.has("device_id") && columns.has("capability")) return
      // Thrown before the first statement of this step, so the unknown table is left as it was
      // found.
      if (!columns.has("device_uuid")) {
        throw new Error("room_devices sin columna de identidad reconocida")
      }
      // The old table has no capability, so each copied row gets 'device.unknown'. For example,
      // (a, device-a) becomes (a, device-a, device.unknown). The copy has to come before the drop,
      // and the rename needs the old name to be free.
      await runAll(db, [
        `CREATE TABLE room_devices_v2 (
          ${OF_AREA},
          device_id TEXT NOT NULL,
          capability TEXT NOT NULL,
          PRIMARY KEY (room_id, device_id)
        )`,
        `INSERT INTO room_devices_v2 (room_id, device_id, capability)
          SELECT room_id, device_uuid, 'device.unknown' FROM room_devices`,
        "DROP TABLE room_devices",
        "ALTER TABLE room_devices_v2 RENAME TO room_devices",
        ROOM_DEVICES_INDEX,
      ])
    },
  },
  { version: 3, up: (db) => runAll(db, ["DROP TABLE IF EXISTS devices_snapshot"]) },
  {
    version: 4,
    // Aliases have no reference to rooms and outlive them. The primary key starts with
    // mqtt_device_id and so does not help a search by backend_uuid alone, which is what the extra
    // index is for.
    up: (db) =>
      runAll(db, [
        `CREATE TABLE IF NOT EXISTS device_identity_aliases (
          mqtt_device_id TEXT NOT NULL,
          backend_uuid TEXT NOT NULL,
          PRIMARY KEY (mqtt_device_id, backend_uuid)
        )`,
        `CREATE INDEX IF NOT EXISTS idx_device_identity_aliases_backend
          ON device_identity_aliases(backend_uuid)`,
      ]),
  },
  {
    version: 5,
    // The child tables go first: dropping rooms while they exist would cascade and empty them.
    up: (db) =>
      runAll(db, [
        `CREATE TABLE rooms_v5 (
          id TEXT PRIMARY KEY,
          name TEXT NOT NULL,
          mode TEXT NOT NULL CHECK (mode IN ('2d','3d','video','simple')),
          start_date TEXT,
          created_at TEXT NOT NULL,
          updated_at TEXT NOT NULL,
          layout_version INTEGER NOT NULL DEFAULT 1,
          layout_json TEXT NOT NULL,
          icon TEXT
        )`,
        `INSERT INTO rooms_v5
            (id, name, mode, start_date, created_at, updated_at, layout_version, layout_json)
          SELECT id, name, mode, start_date, created_at, updated_at, layout_version, layout_json
            FROM rooms`,
        `CREATE TABLE room_devices_v5_copy AS
          SELECT room_id, device_id, capability FROM room_devices`,
        "CREATE TABLE room_files_v5_copy AS SELECT room_id, kind, path FROM room_files",
        "DROP TABLE room_devices",
        "DROP TABLE room_files",
        "DROP TABLE rooms",
        "ALTER TABLE rooms_v5 RENAME TO rooms",
        `CREATE TABLE room_devices (
          ${OF_AREA},
          device_id TEXT NOT NULL,
          capability TEXT NOT NULL,
          PRIMARY KEY (room_id, device_id)
        )`,
        ROOM_DEVICES_INDEX,
        `CREATE TABLE room_files ${ROOM_FILES_COLUMNS}`,
        `INSERT INTO room_devices (room_id, device_id, capability)
          SELECT room_id, device_id, capability FROM room_devices_v5_copy`,
        `INSERT INTO room_files (room_id, kind, path)
          SELECT room_id, kind, path FROM room_files_v5_copy`,
        "DROP TABLE room_devices_v5_copy",
        "DROP TABLE room_files_v5_copy",
      ]),
  },
  {
    version: 6,
    // Within a room, neither a label nor a pair of prefix and seq may repeat, even when the
    // earlier row is inactive. The counter is stored apart from the labels, so it can stand above
    // the highest seq present, for example 3 with a single label numbered 1. Object ids carry no
    // foreign key, so removing a label row leaves the connections that name its object.
    up: (db) =>
      runAll(db, [
        `CREATE TABLE IF NOT EXISTS room_object_labels (
          ${OF_AREA},
          object_id TEXT NOT NULL,
          prefix TEXT NOT NULL,
          seq INTEGER NOT NULL CHECK (seq >= 1),
          label TEXT NOT NULL,
          active INTEGER NOT NULL DEFAULT 1 CHECK (active IN (0, 1)),
          PRIMARY KEY (room_id, object_id),
          UNIQUE (room_id, label),
          UNIQUE (room_id, prefix, seq)
        )`,
        `CREATE TABLE IF NOT EXISTS room_label_counters (
          ${OF_AREA},
          prefix TEXT NOT NULL,
          max_seq INTEGER NOT NULL CHECK (max_seq >= 0),
          PRIMARY KEY (room_id, prefix)
        )`,
        `CREATE TABLE IF NOT EXISTS room_connections (
          ${OF_AREA},
          id TEXT NOT NULL,
          from_object_id TEXT NOT NULL,
          from_port TEXT NOT NULL,
          to_object_id TEXT NOT NULL,
          to_port TEXT NOT NULL,
          active INTEGER NOT NULL DEFAULT 1 CHECK (active IN (0, 1)),
          PRIMARY KEY (room_id, id)
        )`,
      ]),
  },
  {
    version: 7,
    // A quantity of 0 is refused, so an entry leaves the list by being deleted. SQLite checks the
    // unique position row by row, so swapping positions 0 and 1 needs a free position in between,
    // and the CHECK rules out a negative one.
    up: (db) =>
      runAll(db, [
        `CREATE TABLE IF NOT EXISTS room_my_list (
          ${OF_AREA},
          slug TEXT NOT NULL,
          quantity INTEGER NOT NULL CHECK (quantity >= 1 AND quantity <= 999),
          position INTEGER NOT NULL CHECK (position >= 0),
          added_at TEXT NOT NULL,
          updated_at TEXT NOT NULL,
          PRIMARY KEY (room_id, slug),
          UNIQUE (room_id, position)
        )`,
      ]),
  },
  {
    version: 8,
    // Drops capability by copying the other two columns. Version 5 already keyed the table by
    // room_id and device_id, so no two rows can collide in the copy.
    up: (db) =>
      runAll(db, [
        `CREATE TABLE room_devices_v8 (
          ${OF_AREA},
          device_id TEXT NOT NULL,
          PRIMARY KEY (room_id, device_id)
        )`,
        `INSERT INTO room_devices_v8 (room_id, device_id)
          SELECT room_id, device_id FROM room_devices`,
        "DROP TABLE room_devices",
        "ALTER TABLE room_devices_v8 RENAME TO room_devices",
        ROOM_DEVICES_INDEX,
      ]),
  },
]

/**
 * Takes the last entry and not the highest number, so it relies on the order of the list and on
 * the list not being empty.
 */
export const AREAS_SCHEMA_VERSION = AREAS_MIGRATIONS.at(-1)!.version
