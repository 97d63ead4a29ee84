import { errorMessageOr, logger } from "@/core/log"
import { createConnectionAdapter, createSqlExecutor, type SqlExecutor } from "@/core/sqlite"
import { type AreasRepositories, createAreasRepositories } from "@/places/database"
import { getAreasNativeHandles } from "@/places/runtime"

const MARKER = "[AREAS-SELFCHECK]"
const EMPTY_LAYOUT = '{"devices":{},"decorations":[]}'
const LONG_WRITE_ROWS = 200
const LONG_WRITE_PAUSE_MS = 25

export interface SelfCheckDatabase {
  exec: SqlExecutor
  repos: AreasRepositories
}

/** The open areas database of this very moment, on its own connection. */
async function openSelfCheckDatabase(): Promise<SelfCheckDatabase> {
  const handles = await getAreasNativeHandles()
  if (!handles) throw new Error("Áreas no está abierta: abrí la app con sesión iniciada")
  const connection = await handles.sqlite.retrieveConnection(handles.name, false)
  const exec = createSqlExecutor(createConnectionAdapter(connection))
  const repos = await createAreasRepositories(exec, {
    uuid: () => crypto.randomUUID(),
    now: () => new Date().toISOString(),
  })
  return { exec, repos }
}

type Statements = Pick<SqlExecutor, "run" | "all">

const addRoom = (db: Statements, word: string, layout = EMPTY_LAYOUT) =>
  db.run(
    `INSERT OR REPLACE INTO rooms
      (id, name, mode, start_date, created_at, updated_at, layout_version, layout_json)
      VALUES (?, ?, '2d', NULL, 'selfcheck', 'selfcheck', 1, ?)`,
    [`selfcheck-${word}`, `selfcheck-${word}`, layout],
  )

async function countDevices(db: Statements, room: string): Promise<number> {
  const [row] = await db.all<{ count: number }>(
    "SELECT COUNT(*) AS count FROM room_devices WHERE room_id = ?",
    [room],
  )
  return row?.count ?? 0
}

async function roomsNamed(db: Statements, ...words: string[]): Promise<string[]> {
  const rows = await db.all<{ id: string }>(
    `SELECT id FROM rooms WHERE id IN (${words.map(() => "?").join(", ")}) ORDER BY id`,
    words.map((word) => `selfcheck-${word}`),
  )
  return rows.map(({ id }) => id)
}

function expectThat(isMet: boolean, message: string): void {
  if (!isMet) throw new Error(message)
}

/** Each gives a detail, or throws what it found instead. */
const AREAS_SELF_CHECKS: Record<string, (db: SelfCheckDatabase) => Promise<string>> = {
  async journal_mode({ exec }) {
    const [row] = await exec.all("PRAGMA journal_mode")
    const mode = String(row?.journal_mode ?? "sin-fila")
    expectThat(mode === "wal", mode)
    return mode
  },
  async foreign_keys({ exec }) {
    const [row] = await exec.all("PRAGMA foreign_keys")
    const value = row?.foreign_keys ?? -1
    expectThat(value === 1, String(value))
    return "on"
  },
  async savepoint_rollback({ exec }) {
    await exec.transaction(async (outer) => {
      await addRoom(outer, "outer")
      const failing = outer.transaction(async (inner) => {
        await addRoom(inner, "inner")
        throw new Error("revierte-solo-el-savepoint")
      })
      await failing.catch(() => undefined)
    })
    const found = await roomsNamed(exec, "outer", "inner")
    expectThat(found.join() === "selfcheck-outer", found.join() || "sin filas")
    return "outer confirmado, inner revertido"
  },
  async delete_sin_soft_delete({ exec, repos }) {
    await addRoom(exec, "sala")
    await repos.rooms.assignDevice("selfcheck-sala", "selfcheck-device")
    await repos.rooms.unassignDevice("selfcheck-device")
    const left = await countDevices(exec, "selfcheck-sala")
    expectThat(left === 0, `quedan ${left} filas`)
    return "0 filas"
  },
  async run_con_parametros({ exec }) {
    const written = '{"devices":{},"decorations":[],"n":"-- ; DROP TABLE rooms"}'
    await addRoom(exec, "crudo", written)
    const [row] = await exec.all("SELECT layout_json FROM rooms WHERE id = 'selfcheck-crudo'")
    const read = String(row?.layout_json ?? "sin-fila")
    expectThat(read === written, read)
    return "json intacto"
  },
  async cola_serial({ exec }) {
    const words = ["cola-a", "cola-b"]
    await Promise.all(words.map((word) => exec.transaction((tx) => addRoom(tx, word))))
    const found = `${(await roomsNamed(exec, ...words)).length} de 2 confirmadas`
    expectThat(found.startsWith("2"), found)
    return found
  },
}

async function cleanSelfCheckRooms(exec: SqlExecutor, failure: string): Promise<void> {
  try {
    await exec.run("DELETE FROM rooms WHERE id LIKE 'selfcheck-%'")
  } catch (error) {
    logger.warn(`${MARKER} ${failure}`, error)
  }
}

export async function runAreasSelfCheck(db: SelfCheckDatabase): Promise<string[]> {
  await cleanSelfCheckRooms(db.exec, "limpieza previa falló")
  const checks = Object.entries(AREAS_SELF_CHECKS)
  const lines: string[] = []
  let passed = 0
  for (const [name, check] of checks) {
    let outcome: string
    try {
      outcome = `PASS ${await check(db)}`
      passed += 1
    } catch (error) {
      outcome = `FAIL ${errorMessageOr(error, String(error))}`
    }
    const line = `${MARKER} ${lines.length + 1}/${checks.length} ${name} ${outcome}`
    logger.info(line)
    lines.push(line)
  }
  await cleanSelfCheckRooms(db.exec, "limpieza final falló")
  logger.info(`${MARKER} RESULT ${passed}/${checks.length}`)
  return lines
}

/** Leaves a transaction open for seconds; the next run says whether an interrupted one left rows. */
export async function runAreasLongWrite({ exec, repos }: SelfCheckDatabase): Promise<string> {
  const room = "selfcheck-larga"
  const left = await countDevices(exec, room)
  await repos.rooms.listRooms()
  const quarantined = repos.rooms.quarantinedIds().length
  const before = `${MARKER} escritura-larga previa ${left}/${LONG_WRITE_ROWS} filas, cuarentena ${quarantined}`
  logger.info(before)
  await exec.run("DELETE FROM rooms WHERE id = ?", [room])
  await exec.transaction(async (tx) => {
    await addRoom(tx, "larga")
    for (let index = 0; index < LONG_WRITE_ROWS; index++) {
      await tx.run("INSERT INTO room_devices (room_id, device_id) VALUES (?, ?)", [
        room,
        `${room}-${index}`,
      ])
      await new Promise((resolve) => setTimeout(resolve, LONG_WRITE_PAUSE_MS))
    }
  })
  logger.info(`${MARKER} escritura-larga confirmada ${LONG_WRITE_ROWS} filas`)
  return `${before} → escritas ${LONG_WRITE_ROWS}`
}

/** Reloads the app in the middle of a long write, as a phone may do at any time. */
export async function reloadDuringLongWrite(db: SelfCheckDatabase): Promise<string> {
  const { LiveUpdate } = await import("@capawesome/capacitor-live-update")
  runAreasLongWrite(db).catch((error) => logger.warn(`${MARKER} tx-reload`, error))
  await new Promise((resolve) => setTimeout(resolve, 1500))
  await LiveUpdate.reload()
  return "reload"
}

/** What a run says, or what kept it from running. */
export async function runSelfCheck(
  run: (db: SelfCheckDatabase) => Promise<string>,
): Promise<string> {
  const db = await openSelfCheckDatabase().catch((error) => {
    logger.warn(`${MARKER} el panel no pudo abrir la BD`, error)
    return errorMessageOr(error, String(error))
  })
  if (typeof db === "string") return db
  return run(db).catch((error) => errorMessageOr(error, String(error)))
}
