/*
 * Keeps the register of which file paths belong to which area, as rows of `room_files`. Only rows
 * change here; the files on disk are left to the caller. Writes run inside the caller's
 * transaction when `tx` is given and otherwise open one on `db`, while the listings read straight
 * from `db`.
 */
import type { SqlExecutor, SqlTransaction } from "@/core/sqlite"

/**
 * One list serves both the compile-time type and the runtime check in `removeFile`.
 */
export const ROOM_FILE_KINDS = ["background", "decoration"] as const
export type RoomFileKind = (typeof ROOM_FILE_KINDS)[number]

/** A file of an area; `path` is relative to the app's data folder. */
export interface RoomFile {
  kind: RoomFileKind
  path: string
}

export type RoomFilesRepository = ReturnType<typeof createRoomFilesRepository>

export function createRoomFilesRepository(db: SqlExecutor) {
  return {
    /** Gives the path of the background it replaces. */
    setBackground(roomId: string, path: string, tx?: SqlTransaction): Promise<string | null> {
      return (tx ?? db).transaction(async (work) => {
        // Read before the delete, since afterwards the replaced path could no longer be answered.
        // Delete and insert share the transaction, so a failed insert doesn't leave the area
        // without its old background.
        const [previous] = await work.all<{ path: string }>(
          "SELECT path FROM room_files WHERE room_id = ? AND kind = 'background'",
          [roomId],
        )
        await work.run("DELETE FROM room_files WHERE room_id = ? AND kind = 'background'", [roomId])
        await work.run("INSERT INTO room_files (room_id, kind, path) VALUES (?, 'background', ?)", [
          roomId,
          path,
        ])
        return previous?.path ?? null
      })
    },

    async addDecoration(roomId: string, path: string, tx?: SqlTransaction): Promise<void> {
      await (tx ?? db).transaction((work) =>
        work.run("INSERT INTO room_files (room_id, kind, path) VALUES (?, 'decoration', ?)", [
          roomId,
          path,
        ]),
      )
    },

    async removeFile(
      roomId: string,
      kind: RoomFileKind,
      path: string,
      tx?: SqlTransaction,
    ): Promise<void> {
      if (!ROOM_FILE_KINDS.includes(kind)) throw new Error(`kind inválido: ${kind}`)
      await (tx ?? db).transaction((work) =>
        work.run("DELETE FROM room_files WHERE room_id = ? AND kind = ? AND path = ?", [
          roomId,
          kind,
          path,
        ]),
      )
    },

    listRoomFiles(roomId: string): Promise<RoomFile[]> {
      return db.all<RoomFile>(
        "SELECT kind, path FROM room_files WHERE room_id = ? ORDER BY kind, path",
        [roomId],
      )
    },

    // An area without files has no entry in the map, so callers must expect `undefined`.
    async listFilesByRoom(): Promise<Map<string, RoomFile[]>> {
      const rows = await db.all<RoomFile & { room_id: string }>(
        "SELECT room_id, kind, path FROM room_files ORDER BY kind, path",
      )
      const files = new Map<string, RoomFile[]>()
      for (const { room_id, kind, path } of rows) {
        // Rows arrive sorted by kind and path, and appending keeps that order within each area.
        files.set(room_id, [...(files.get(room_id) ?? []), { kind, path }])
      }
      return files
    },

    async listAllFiles(): Promise<string[]> {
      // A path registered by two areas, or under both kinds, is listed once.
      const rows = await db.all("SELECT DISTINCT path FROM room_files ORDER BY path")
      return rows.map((row) => String(row.path))
    },
  }
}
