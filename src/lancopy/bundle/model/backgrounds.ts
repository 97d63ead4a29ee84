import { type LanIncomingFile, ReceiverError } from "@/lancopy/desktopLink"
import { type AreasSnapshot, isRoomBackgroundPath } from "@/places/database"

export interface BackgroundFile {
  roomId: string
  path: string
  sha256: string
  size: number
}

export interface BackgroundPlan {
  /** Room to the photo's path on the desktop. */
  paths: Map<string, string>
  files: BackgroundFile[]
  /** Rooms whose photo the phone no longer had. */
  missing: string[]
}

/** Named after its content, so that no copy ever writes over a photo that an area shows. */
function receiverBackgroundPath(roomId: string, sha256: string): string {
  return `areas/${roomId}/bg-${sha256.slice(0, 12)}.jpg`
}

export function isLanBackgroundPath(path: string): boolean {
  return isRoomBackgroundPath(path.split("/")[1] ?? "", path)
}

/** Brings together the copy's background rows and the photos that came with it. */
export function checkBackgroundManifest(
  snapshot: AreasSnapshot,
  files: readonly LanIncomingFile[],
): BackgroundPlan {
  const entries = new Map<string, LanIncomingFile>()
  for (const file of files) {
    if (!file.roomId || entries.has(file.roomId)) {
      throw badBundle("BACKGROUND_DUPLICATED", "un fondo del manifiesto no tiene sala o la repite")
    }
    entries.set(file.roomId, file)
  }
  const plan: BackgroundPlan = { paths: new Map(), files: [], missing: [] }
  for (const { room_id: roomId, path } of snapshot.room_files) {
    const entry = entries.get(roomId)
    if (entry?.path !== path) {
      throw badBundle(
        "BACKGROUND_NOT_IN_ROWS",
        "una fila de fondos no tiene su entrada en el manifiesto",
      )
    }
    entries.delete(roomId)
    const { missing, sha256, size } = entry
    if (missing) {
      plan.missing.push(roomId)
      continue
    }
    if (sha256 === null || size === null) {
      throw badBundle("BACKGROUND_UNDECLARED", "un fondo presente no declara su hash o su tamaño")
    }
    const target = receiverBackgroundPath(roomId, sha256)
    plan.paths.set(roomId, target)
    plan.files.push({ roomId, path: target, sha256, size })
  }
  if (entries.size > 0) {
    throw badBundle("BACKGROUND_UNDECLARED", "hay fondos en el manifiesto sin su fila")
  }
  return plan
}

const badBundle = (reason: string, text: string) =>
  new ReceiverError("BAD_BUNDLE", text, { reason })
