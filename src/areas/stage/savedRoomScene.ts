import { Directory, Encoding, Filesystem } from "@capacitor/filesystem"
import { useEffect, useState } from "react"
import { localFileResolver } from "@/core/files"
import { logger } from "@/core/log"
import { areaOverviewDir, areaOverviewFileName } from "@/places/areaFiles"
import { type MetaRefusal, type RoomSceneMeta, validateRoomSceneMeta } from "./model/roomSceneMeta"

const log = logger.scoped("overview-v2")

type SavedRoom =
  | { status: "none" }
  | { status: "invalid"; reason: MetaRefusal | "meta_json" }
  | { status: "ready"; meta: RoomSceneMeta; glbUrl: string }

export interface SavedRoomFiles {
  /** Null when there is no such file. */
  readText: (path: string) => Promise<string | null>
  resolve: (path: string) => Promise<string>
}

const directory = Directory.Data

const deviceFiles: SavedRoomFiles = {
  async readText(path) {
    try {
      const { data } = await Filesystem.readFile({ path, directory, encoding: Encoding.UTF8 })
      return typeof data === "string" ? data : await data.text()
    } catch (error) {
      const exists = await Filesystem.stat({ path, directory }).then(
        () => true,
        () => false,
      )
      if (exists) throw error
      return null
    }
  },
  resolve: localFileResolver.resolve,
}

async function readSavedRoomScene(
  areaId: string,
  files: SavedRoomFiles = deviceFiles,
): Promise<SavedRoom> {
  const folder = areaOverviewDir(areaId)
  const text = await files.readText(`${folder}/meta.json`)
  if (text === null) return { status: "none" }
  let raw: unknown
  try {
    raw = JSON.parse(text)
  } catch {
    return { status: "invalid", reason: "meta_json" }
  }
  const check = validateRoomSceneMeta(raw, areaId)
  if (!check.ok) return { status: "invalid", reason: check.reason }
  const { meta } = check
  const glbUrl = await files.resolve(`${folder}/${areaOverviewFileName(meta.glbSha256)}`)
  return { status: "ready", meta, glbUrl }
}

type SavedRoomState = { status: "loading" } | Exclude<SavedRoom, { status: "invalid" }>

export function useSavedRoomScene(areaId: string): SavedRoomState {
  const [read, setRead] = useState<{ areaId: string; state: SavedRoomState } | null>(null)

  useEffect(() => {
    let isWanted = true
    const show = (state: SavedRoomState) => isWanted && setRead({ areaId, state })
    readSavedRoomScene(areaId).then(
      (room) => {
        if (room.status !== "invalid") return show(room)
        log.warn("sala 3D guardada no válida; plano 2D", areaId, room.reason)
        show({ status: "none" })
      },
      (error) => {
        log.warn("no se pudo leer la sala 3D guardada; plano 2D", areaId, error)
        show({ status: "none" })
      },
    )
    return () => {
      isWanted = false
    }
  }, [areaId])

  return read?.areaId === areaId ? read.state : { status: "loading" }
}
