/*
 * Exports the area database as one snapshot object, together with a list of background photos
 * copied along with it. Rows are read and photos copied inside one exclusive section of the
 * database, which has a time limit. File rows are checked while reading and room ids right after,
 * so a refusal comes before the first photo is copied. Refusals and timeouts reach the caller as a
 * SnapshotError with a code.
 */
import {
  ExclusiveExpiredError,
  ExclusiveTimeoutError,
  type SqlExecutor,
  type SqlTransaction,
} from "@/core/sqlite"
import { AREAS_LISTS, type AreasRows, type DeviceAliasRow, readAllRows } from "./snapshotRows"

export const AREAS_SNAPSHOT_FORMAT = "caldrimo-areas-snapshot"
export const AREAS_SNAPSHOT_MAX_BYTES = 16 * 1024 * 1024
/**
 * Counts changes to the shape of the snapshot itself, apart from the schema version that is read
 * from the database. At present the two are 3 and 8.
 */
const FORMAT_VERSION = 3
const DEFAULT_TIMEOUT_MS = 60_000

export interface AreasSnapshot extends AreasRows {
  format: typeof AREAS_SNAPSHOT_FORMAT
  format_version: typeof FORMAT_VERSION
  schema_version: number
  exported_at: string
}

export interface SnapshotFiles {
  /** Answers whether the file could be copied. */
  copy: (path: string, name: string) => Promise<boolean>
}

export interface SnapshotBackground {
  roomId: string
  path: string
  /**
   * Null when the copy callback answered false; the entry stays in the list all the same.
   */
  name: string | null
}

export class SnapshotError extends Error {
  override readonly name = "SnapshotError"
  readonly code: string

  /**
   * The code stays readable on its own while the message joins both, as in "SNAPSHOT_TIMEOUT: la
   * sección superó 20 ms". An empty detail counts as none.
   */
  constructor(code: string, detail?: string) {
    super(detail ? `${code}: ${detail}` : code)
    this.code = code
  }
}

/**
 * Accepts lower case only, with a 4 opening the third group and 8, 9, a or b opening the fourth.
 * An upper-case UUID is refused.
 */
export function isUuidV4(text: string): boolean {
  return /^[0-9a-f]{8}-[0-9a-f]{4}-4[0-9a-f]{3}-[89ab][0-9a-f]{3}-[0-9a-f]{12}$/.test(text)
}

export function roomBackgroundPath(areaId: string): string {
  return `areas/${areaId}/bg.jpg`
}

/** The form of the background paths that the receiving side of the LAN copy writes. */
export function isRoomBackgroundPath(areaId: string, path: string): boolean {
  // What follows the folder must match as a whole, so bg-0123456789ab.jpg passes, while bg.jpg or
  // a further subfolder does not.
  const folder = `areas/${areaId}/`
  return (
    isUuidV4(areaId) &&
    path.startsWith(folder) &&
    /^bg-[0-9a-f]{12}\.jpg$/.test(path.slice(folder.length))
  )
}

/**
 * JSON keeps the border between the two parts. Joined with a dash, the pairs ("a-b", "c") and
 * ("a", "b-c") would give the same key.
 */
export function deviceAliasKey({ mqtt_device_id, backend_uuid }: DeviceAliasRow): string {
  return JSON.stringify([mqtt_device_id, backend_uuid])
}

export function snapshotCounts(rows: AreasRows): Record<keyof AreasRows, number> {
  return Object.fromEntries(AREAS_LISTS.map((list) => [list, rows[list].length])) as Record<
    keyof AreasRows,
    number
  >
}

/** Copies the photos inside the section, so that they belong to the same moment as the rows. */
export function exportAreasSnapshot(
  db: SqlExecutor,
  { files, now }: { files: SnapshotFiles; now: () => string },
  timeoutMs = DEFAULT_TIMEOUT_MS,
): Promise<{ snapshot: AreasSnapshot; backgrounds: SnapshotBackground[] }> {
  return inExclusiveSection(db, timeoutMs, async (section) => {
    // Read in the same section as the rows, so version and rows fit together. MAX over an empty
    // table gives null, which becomes 0 below.
    const [schema] = await section.all("SELECT MAX(version) AS v FROM schema_migrations")
    const rows = await readAllRows(section, requireAppBackground)
    if (!rows.rooms.every((room) => isUuidV4(room.id))) {
      throw new SnapshotError("LEGACY_IDS", "una sala no tiene un id UUID v4")
    }
    const backgrounds: SnapshotBackground[] = []
    // Photos are copied one at a time, in the order in which the file rows were read.
    for (const [index, { room_id, path }] of rows.room_files.entries()) {
      // Fails once the section has run out of time: no photo is copied for nobody.
      await section.all("SELECT 1")
      // The number is the position in the list, so a failed copy leaves a gap in the names and
      // does not shift the later ones.
      const name = `bg-${index}.jpg`
      const copied = await files.copy(path, name)
      backgrounds.push({ roomId: room_id, path, name: copied ? name : null })
    }
    // The time is taken after the last copy. The row lists are spread in last, so none of them may
    // be given the name of a header field.
    return {
      snapshot: {
        format: AREAS_SNAPSHOT_FORMAT,
        format_version: FORMAT_VERSION,
        schema_version: Number(schema?.v ?? 0),
        exported_at: now(),
        ...rows,
      },
      backgrounds,
    }
  })
}

/**
 * Reads without the file check, so rows that an export would refuse are returned too.
 */
export function readAreasRows(db: SqlExecutor, timeoutMs = DEFAULT_TIMEOUT_MS): Promise<AreasRows> {
  return inExclusiveSection(db, timeoutMs, (section) => readAllRows(section))
}

function requireAppBackground(file: AreasRows["room_files"][number]): void {
  if (file.kind !== "background") {
    throw new SnapshotError("UNSUPPORTED_KIND", `room_files con kind «${file.kind}»`)
  }
  if (file.path !== roomBackgroundPath(file.room_id)) {
    throw new SnapshotError("LEGACY_IDS", "una ruta de fondo no es la que escribe la app")
  }
}

async function inExclusiveSection<T>(
  db: SqlExecutor,
  timeoutMs: number,
  work: (section: SqlTransaction) => Promise<T>,
): Promise<T> {
  try {
    // The await is needed here: a promise returned directly would reject outside this try, and the
    // timeout would keep its original error type.
    return await db.exclusive(work, { timeoutMs })
  } catch (error) {
    if (error instanceof ExclusiveTimeoutError || error instanceof ExclusiveExpiredError) {
      throw new SnapshotError("SNAPSHOT_TIMEOUT", `la sección superó ${timeoutMs} ms`)
    }
    // Other errors pass unchanged, among them the SnapshotError of a refused row.
    throw error
  }
}
