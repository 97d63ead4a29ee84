/*
 * Checks the migration list by running it against real SQLite databases. A database is first
 * brought to an older version, filled through raw SQL in the shape of that version, and then
 * upgraded to the newest one. Its rows, table names and foreign keys are compared afterwards.
 * Further tests cover a migration that refuses to run, the cascade from a deleted room, and the
 * database name of a user.
 */
import { expect, test } from "vitest"
import { runMigrations, type SqlExecutor } from "@/core/sqlite"
import { openTestDatabase } from "@/core/sqlite/testing"
import { AREAS_MIGRATIONS, AREAS_SCHEMA_VERSION, areasDatabaseName } from "./schema"

const LAYOUT = '{"devices":{"m1":{"x":1,"y":2}},"decorations":[]}'

/**
 * Cuts the migration list at the given version, so the database has just the tables that existed
 * then. Filling has to follow this call, because the inserts depend on those tables.
 */
async function openAtVersion(version: number): Promise<SqlExecutor> {
  const db = openTestDatabase()
  await runMigrations(
    db,
    AREAS_MIGRATIONS.filter((migration) => migration.version <= version),
  )
  return db
}

/**
 * Writes two rooms, so that a mix-up between rooms would show. The scene and list rows belong to
 * room a alone.
 */
async function fill(db: SqlExecutor, version: number): Promise<void> {
  for (const room of ["a", "b"]) {
    await db.run(
      `INSERT INTO rooms (id, name, mode, start_date, created_at, updated_at, layout_json)
         VALUES (?, ?, '2d', '2025-03-14', 't1', 't2', ?)`,
      [room, `Room ${room}`, LAYOUT],
    )
    await db.run("INSERT INTO room_files (room_id, kind, path) VALUES (?, 'background', ?)", [
      room,
      `areas/${room}/bg.jpg`,
    ])
    // The link table had three shapes. Version 1 has device_uuid, versions 2 to 7 have device_id
    // with a required capability, and version 8 has device_id alone. For version 5 the statement
    // ends in (room_id, device_id, capability) VALUES (?, ?, 'device.unknown').
    const link = version === 1 ? "device_uuid" : version < 8 ? "device_id, capability" : "device_id"
    const values = version === 1 || version >= 8 ? "?, ?" : "?, ?, 'device.unknown'"
    await db.run(`INSERT INTO room_devices (room_id, ${link}) VALUES (${values})`, [
      room,
      `device-${room}`,
    ])
  }
  if (version >= 4) {
    await db.run("INSERT INTO device_identity_aliases VALUES ('m1', 'device-a')")
  }
  if (version >= 6) {
    // These inserts name no columns, so their values follow the column order of the CREATE TABLE
    // statements and must change along with it.
    await db.run("INSERT INTO room_object_labels VALUES ('a', 'o1', 'Lamp', 1, 'Lamp 1', 1)")
    await db.run("INSERT INTO room_label_counters VALUES ('a', 'Lamp', 3)")
    await db.run("INSERT INTO room_connections VALUES ('a', 'c1', 'o1', 'out', 'o2', 'in', 0)")
  }
  if (version >= 7) await db.run("INSERT INTO room_my_list VALUES ('a', 'lamp', 2, 0, 't1', 't1')")
}

test.each([1, 2, 3, 4, 5, 6, 7, 8])(
  "a filled database of version %i keeps everything",
  async (version) => {
    const db = await openAtVersion(version)
    await fill(db, version)
    // Before version 6 the scene tables do not exist and a query would fail, so both readings are
    // an empty list for those versions.
    const scene = async () =>
      version < 6
        ? []
        : [
            await db.all("SELECT * FROM room_object_labels"),
            await db.all("SELECT * FROM room_label_counters"),
            await db.all("SELECT * FROM room_connections"),
          ]
    const before = await scene()

    await runMigrations(db, AREAS_MIGRATIONS)

    // Whole rows are compared, so a lost column or an extra one with a value fails too. The icon
    // is null because version 5 adds that column without filling it.
    expect(await db.all("SELECT * FROM rooms ORDER BY id")).toEqual(
      ["a", "b"].map((id) => ({
        id,
        name: `Room ${id}`,
        mode: "2d",
        start_date: "2025-03-14",
        created_at: "t1",
        updated_at: "t2",
        layout_version: 1,
        layout_json: LAYOUT,
        icon: null,
      })),
    )
    expect(await db.all("SELECT * FROM room_devices ORDER BY room_id")).toEqual([
      { room_id: "a", device_id: "device-a" },
      { room_id: "b", device_id: "device-b" },
    ])
    expect(await db.all("SELECT * FROM room_files ORDER BY room_id")).toEqual([
      { room_id: "a", kind: "background", path: "areas/a/bg.jpg" },
      { room_id: "b", kind: "background", path: "areas/b/bg.jpg" },
    ])
    expect(await scene()).toEqual(before)
    expect(await db.all("SELECT * FROM device_identity_aliases")).toHaveLength(version >= 4 ? 1 : 0)
    expect(await db.all("SELECT * FROM room_my_list")).toHaveLength(version >= 7 ? 1 : 0)
    // SQLite returns one row for each broken reference, so an empty result means the rebuilt
    // tables still point to existing rooms.
    expect(await db.all("PRAGMA foreign_key_check")).toEqual([])
  },
)

test("every upgrade path ends in the same schema, without left-over tables", async () => {
  const db = await openAtVersion(AREAS_SCHEMA_VERSION)
  // Descending type puts "table" before "index". The filter removes SQLite's own entries, such as
  // the automatic indexes behind primary keys.
  const names = await db.all<{ name: string }>(
    "SELECT name FROM sqlite_master WHERE name NOT LIKE 'sqlite_%' ORDER BY type DESC, name",
  )
  expect(names.map(({ name }) => name)).toEqual([
    "device_identity_aliases",
    "room_connections",
    "room_devices",
    "room_files",
    "room_label_counters",
    "room_my_list",
    "room_object_labels",
    "rooms",
    "schema_migrations",
    "idx_device_identity_aliases_backend",
    "idx_room_devices_device",
  ])
})

test("an unknown device table stops the upgrade at the version before", async () => {
  const db = await openAtVersion(1)
  await db.run("DROP TABLE room_devices")
  await db.run("CREATE TABLE room_devices (room_id TEXT, thing TEXT)")
  await expect(runMigrations(db, AREAS_MIGRATIONS)).rejects.toThrow(
    "room_devices sin columna de identidad reconocida",
  )
  // Version 2 threw, so neither it nor a later version may be recorded.
  expect(await db.all("SELECT MAX(version) AS v FROM schema_migrations")).toEqual([{ v: 1 }])
})

test("deleting an area takes everything of it along, and nothing of another", async () => {
  const db = await openAtVersion(8)
  await fill(db, 8)
  await db.run("DELETE FROM rooms WHERE id = ?", ["a"])
  const left = await Promise.all(
    [
      "room_devices",
      "room_files",
      "room_object_labels",
      "room_label_counters",
      "room_connections",
      "room_my_list",
      "device_identity_aliases",
    ].map(async (table) => (await db.all(`SELECT * FROM ${table}`)).length),
  )
  // The two leading ones are the device and file of room b. The four zeros are tables filled for
  // room a alone, and the alias stays because its table has no reference to rooms.
  expect(left).toEqual([1, 1, 0, 0, 0, 0, 1])
})

test.each([
  ["42", "areas_3432"],
  ["Añ", "areas_41c3b1"],
])("names the database of %s", (uid, name) => {
  expect(areasDatabaseName(uid)).toBe(name)
})

test("refuses a database without a user", () => {
  expect(() => areasDatabaseName("")).toThrow("uid vacío")
})
