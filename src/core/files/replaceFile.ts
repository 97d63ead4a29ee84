import { type Directory, Filesystem } from "@capacitor/filesystem"

export const partPath = (path: string) => `${path}.part`

/**
 * The old file stays until the new one is whole, and noted where it needs to be: the phone may be
 * full, or killed meanwhile.
 */
export async function replaceFile(
  path: string,
  directory: Directory,
  data: string,
  note?: () => Promise<void>,
): Promise<void> {
  const part = partPath(path)
  try {
    await Filesystem.writeFile({ path: part, directory, data, recursive: true })
    await note?.()
    await Filesystem.rename({ from: part, to: path, directory, toDirectory: directory })
  } catch (error) {
    await Filesystem.deleteFile({ path: part, directory }).catch(() => undefined)
    throw error
  }
}
