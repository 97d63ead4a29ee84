import { Capacitor } from "@capacitor/core"
import { Directory, Filesystem } from "@capacitor/filesystem"
import { logger } from "@/core/log"
import { getPlatformKind } from "@/core/platform"
import { base64ToBlob } from "./contents"
import { imageTypeOf } from "./model/images"

/** Desktop and browser hold the bytes themselves and show them through object addresses. */
const objectAddresses = new Map<string, Promise<string>>()

async function readObjectAddress(path: string): Promise<string> {
  const { data } = await Filesystem.readFile({ path, directory: Directory.Data })
  return URL.createObjectURL(
    typeof data === "string" ? base64ToBlob(data, imageTypeOf(path)) : data,
  )
}

function objectAddressOf(path: string): Promise<string> {
  const known = objectAddresses.get(path)
  if (known) return known
  const address = readObjectAddress(path)
  objectAddresses.set(path, address)
  address.catch(() => {
    if (objectAddresses.get(path) === address) objectAddresses.delete(path)
  })
  return address
}

async function fileAddressOf(path: string): Promise<string> {
  const { uri, mtime, size } = await Filesystem.stat({ path, directory: Directory.Data })
  // A replaced photo keeps its path, and the web view would go on showing the old one.
  return `${Capacitor.convertFileSrc(uri)}?v=${Math.trunc(mtime)}-${size}`
}

/** Gives stored files an address that the page can show. */
export const localFileResolver = {
  resolve: (path: string): Promise<string> =>
    getPlatformKind() === "native" ? fileAddressOf(path) : objectAddressOf(path),

  async resolveForDisplay(path: string): Promise<string> {
    if (getPlatformKind() !== "desktop") return localFileResolver.resolve(path)
    try {
      return await localFileResolver.resolve(path)
    } catch (error) {
      logger.warn("[local-files] no se pudo leer un fichero local para mostrarlo", path, error)
      const { uri } = await Filesystem.getUri({ path, directory: Directory.Data })
      return Capacitor.convertFileSrc(uri)
    }
  },

  invalidate(path: string): void {
    const address = objectAddresses.get(path)
    objectAddresses.delete(path)
    address?.then(URL.revokeObjectURL, () => undefined)
  },
}
