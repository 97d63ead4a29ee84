import { Directory, Filesystem } from "@capacitor/filesystem"
import { sha256Hex } from "@/core/digest"
import { base64ToBlob, blobToBase64, localFileResolver } from "@/core/files"
import { filePresence } from "@/lancopy/filePresence"

const directory = Directory.Data

/** Received photos in the app's data folder. */
export const mediaFiles = {
  /** Null only for a file that is certainly absent: otherwise somebody's photo would be replaced. */
  async sha256Of(path: string): Promise<string | null> {
    if ((await filePresence(path)) === "absent") return null
    const { data } = await Filesystem.readFile({ path, directory })
    const blob = typeof data === "string" ? base64ToBlob(data, "image/jpeg") : data
    return sha256Hex(new Uint8Array(await blob.arrayBuffer()))
  },

  async write(path: string, bytes: Uint8Array<ArrayBuffer>): Promise<void> {
    const data = await blobToBase64(new Blob([bytes]))
    await Filesystem.writeFile({ path, directory, data, recursive: true })
    localFileResolver.invalidate(path)
  },

  async remove(path: string): Promise<void> {
    try {
      await Filesystem.deleteFile({ path, directory })
    } catch (error) {
      if ((await filePresence(path)) !== "absent") throw error
    }
    localFileResolver.invalidate(path)
  },
}

export type MediaFiles = typeof mediaFiles
