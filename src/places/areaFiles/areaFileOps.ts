import { Directory, Encoding, Filesystem } from "@capacitor/filesystem"
import { localFileResolver } from "@/core/files"

const directory = Directory.Data

async function list(path: string): Promise<string[]> {
  const { files } = await Filesystem.readdir({ path, directory })
  return files.map(({ name }) => name)
}

/** File operations on the app's data folder. */
export const areaFileOps = {
  async ensureDir(path: string): Promise<void> {
    try {
      await Filesystem.mkdir({ path, directory, recursive: true })
    } catch (error) {
      const found = await Filesystem.stat({ path, directory }).catch(() => null)
      if (found?.type !== "directory") throw error
    }
  },

  async copyFromCache(from: string, to: string): Promise<void> {
    await Filesystem.copy({ from, to, directory: Directory.Cache, toDirectory: directory })
  },

  async writeText(path: string, data: string): Promise<void> {
    await Filesystem.writeFile({ path, directory, data, encoding: Encoding.UTF8 })
  },

  async rename(from: string, to: string): Promise<void> {
    await Filesystem.rename({ from, to, directory, toDirectory: directory })
  },

  list,

  async remove(path: string): Promise<void> {
    await Filesystem.deleteFile({ path, directory })
    localFileResolver.invalidate(path)
  },

  async removeDir(path: string): Promise<void> {
    const names = await list(path)
    await Filesystem.rmdir({ path, directory, recursive: true })
    for (const name of names) localFileResolver.invalidate(`${path}/${name}`)
  },
}

export type AreaFileOps = typeof areaFileOps
