import { Directory, Filesystem } from "@capacitor/filesystem"
import { base64ToBlob, blobToBase64, localFileResolver, scaleImageToJpeg } from "@/core/files"
import { assertMediaPath, photoPath } from "./model/mediaPath"
import { pickImageFile } from "./pickImageFile"

const LONGEST_SIDE = 1600
const QUALITY = 0.82

export interface StoredPhoto {
  path: string
  width: number
  height: number
}

async function sizeOf(image: Blob): Promise<{ width: number; height: number }> {
  const bitmap = await createImageBitmap(image)
  const { width, height } = bitmap
  bitmap.close()
  return { width, height }
}

export const cropMediaStore = {
  /** Lets the grower choose a photo; null when none was chosen. */
  async storePhoto(ownerId: string): Promise<StoredPhoto | null> {
    const path = photoPath(ownerId, crypto.randomUUID())
    const picked = await pickImageFile()
    if (!picked) return null
    const original = base64ToBlob(picked.data, picked.mimeType)
    const photo = await scaleImageToJpeg(original, LONGEST_SIDE, QUALITY)
    const size = await sizeOf(photo)
    const data = await blobToBase64(photo)
    await Filesystem.writeFile({ path, data, directory: Directory.Data, recursive: true })
    return { path, ...size }
  },

  /** An address that the page can show. */
  async resolveSrc(path: string): Promise<string> {
    assertMediaPath(path)
    return localFileResolver.resolveForDisplay(path)
  },

  async deleteFile(path: string): Promise<void> {
    assertMediaPath(path)
    await Filesystem.deleteFile({ path, directory: Directory.Data }).catch(() => undefined)
    localFileResolver.invalidate(path)
  },
}
