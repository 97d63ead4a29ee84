/*
 * Brings one SQL executor's database up to date and then builds every repository on that same
 * executor. The scene repository is handed the rooms repository, so a scene save passes through
 * the same layout checks as a plain layout save. Snapshot export, row reading and the checkpoint
 * work directly on the executor.
 */
import { runMigrations, type SqlExecutor } from "@/core/sqlite"
import { createDeviceCacheRepository, type DeviceCacheRepository } from "./deviceCache"
import { createRoomFilesRepository, type RoomFilesRepository } from "./roomFilesRepository"
import { createRoomsRepository, type RoomsClock, type RoomsRepository } from "./roomsRepository"
import { createRoomSceneRepository, type RoomSceneRepository } from "./sceneRepository"
import { AREAS_MIGRATIONS } from "./schema"
import { exportAreasSnapshot, readAreasRows, type SnapshotFiles } from "./snapshot"
import type { AreasRows } from "./snapshotRows"

export interface AreasRepositories {
  rooms: RoomsRepository
  scene: RoomSceneRepository
  devices: DeviceCacheRepository
  files: RoomFilesRepository
  checkpoint: () => Promise<void>
  exportSnapshot: (
    files: SnapshotFiles,
    timeoutMs?: number,
  ) => ReturnType<typeof exportAreasSnapshot>
  readRows: () => Promise<AreasRows>
  close: () => Promise<void>
}

/** Brings the database to the current schema first. */
export async function createAreasRepositories(
  db: SqlExecutor,
  { uuid, now, onClose }: RoomsClock & { onClose?: () => Promise<void> },
): Promise<AreasRepositories> {
  await runMigrations(db, AREAS_MIGRATIONS)
  const rooms = createRoomsRepository(db, { uuid, now })
  return {
    rooms,
    scene: createRoomSceneRepository(db, rooms, now),
    devices: createDeviceCacheRepository(db),
    files: createRoomFilesRepository(db),
    checkpoint: async () => {
      // Moves the write-ahead log into the main database file and, when no other connection holds
      // it back, cuts the log to zero bytes.
      await db.all("PRAGMA wal_checkpoint(TRUNCATE)")
    },
    exportSnapshot: (files, timeoutMs) => exportAreasSnapshot(db, { files, now }, timeoutMs),
    readRows: () => readAreasRows(db),
    // Resolves without doing anything when no `onClose` was given; `db` itself is not touched
    // here.
    close: async () => onClose?.(),
  }
}
