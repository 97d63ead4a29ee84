import { Directory, Filesystem } from "@capacitor/filesystem"

const directory = Directory.Data

/**
 * Whether the app's data folder holds a file. A host's error doesn't say why a file can't be read,
 * so a file counts as absent only when a listing leaves it, or a folder above it, out.
 */
export async function filePresence(path: string): Promise<"present" | "absent" | "unknown"> {
  if (await succeeds(Filesystem.stat({ path, directory }))) return "present"
  const folders = path.split("/")
  while (folders.length > 0) {
    const name = folders.pop()
    const listing = await Filesystem.readdir({ path: folders.join("/"), directory }).catch(
      () => null,
    )
    if (listing) return listing.files.some((file) => file.name === name) ? "unknown" : "absent"
  }
  return "unknown"
}

const succeeds = (work: Promise<unknown>) =>
  work.then(
    () => true,
    () => false,
  )
