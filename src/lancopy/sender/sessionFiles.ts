/*
 * Writes, copies and deletes a copy's files under `lan-sync/<session>` in the cache, through
 * Capacitor's Filesystem. Writing and copying create the folder themselves, so no call has to come
 * first. Their failures reach the caller, whereas a failed deletion is only logged.
 */
import { Directory, Encoding, Filesystem } from "@capacitor/filesystem"
import { filePresence } from "@/lancopy/filePresence"
import { logSenderWarning } from "./senderError"

const directory = Directory.Cache
const ALL_SESSIONS = "lan-sync"
const folderOf = (session: string) => `${ALL_SESSIONS}/${session}`

/**
 * The name matters, since `logSenderWarning` records it and not the message.
 */
class PresenceUnknownError extends Error {
  override readonly name = "PresenceUnknownError"

  constructor() {
    super("no se pudo saber si el fichero está")
  }
}

/** The folder of one copy, in the phone's cache. */
export const sessionFiles = {
  async writeText(session: string, name: string, data: string): Promise<void> {
    const path = `${folderOf(session)}/${name}`
    await Filesystem.writeFile({
      path,
      directory,
      data,
      encoding: Encoding.UTF8,
      recursive: true,
    })
  },

  /** False when the app no longer has the file. */
  async copyFromApp(session: string, from: string, name: string): Promise<boolean> {
    const presence = await filePresence(from)
    // Not knowing must not pass for false, which tells the caller that the file is gone.
    if (presence === "unknown") throw new PresenceUnknownError()
    if (presence === "absent") return false
    const path = folderOf(session)
    // Fails when an earlier file already made the folder, so the error is ignored; a real fault
    // shows in the copy below.
    await Filesystem.mkdir({ path, directory, recursive: true }).catch(() => undefined)
    await Filesystem.copy({
      from,
      directory: Directory.Data,
      to: `${path}/${name}`,
      toDirectory: directory,
    })
    return true
  },

  remove: (session: string) => removeFolder(folderOf(session)),

  /** What is left of copies during which the phone was killed. */
  removeAll: () => removeFolder(ALL_SESSIONS),
}

async function removeFolder(path: string): Promise<void> {
  try {
    await Filesystem.rmdir({ path, directory, recursive: true })
  } catch (error) {
    // Removing a folder that doesn't exist fails too, so only one that is still there is logged.
    const left = await Filesystem.stat({ path, directory }).catch(() => null)
    if (left) logSenderWarning("no se pudo borrar la carpeta de la sesión", error)
  }
}

export type SessionFiles = typeof sessionFiles
