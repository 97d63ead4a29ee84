import { type Directory, Filesystem } from "@capacitor/filesystem"

export const unfinished = (path: string) => `${path}.part`

/** The old file stays until the new one is whole: the phone may be full, or killed meanwhile. */
export async function replaceFile(path: string, directory: Directory, data: string): Promise<void> {
  const part = unfinished(path)
  try {
    await Filesystem.writeFile({ path: part, directory, data, recursive: true })
    await Filesystem.rename({ from: part, to: path, directory, toDirectory: directory })
  } catch (error) {
    await Filesystem.deleteFile({ path: part, directory }).catch(() => undefined)
    throw error
  }
}
