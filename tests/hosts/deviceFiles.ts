import { existsSync, mkdirSync } from "node:fs"
import { cp, mkdir, readdir, readFile, rename, rm, stat, writeFile } from "node:fs/promises"
import { dirname, join, relative, sep } from "node:path"

interface FileOptions {
  path: string
  directory?: string
  data?: string
  encoding?: string
  recursive?: boolean
  from: string
  to: string
  toDirectory?: string
}

/** The calls of the phone's file plugin on a real folder. */
export function createDeviceFiles(root: string) {
  // An installed app has its data folder, empty at first.
  mkdirSync(join(root, "DATA"), { recursive: true })
  function inside(path: string, directory = "DATA"): string {
    const full = join(root, directory, path)
    if (relative(root, full).split(sep)[0] === "..") throw new Error(`${path} is outside the app`)
    return full
  }
  const uriOf = (path: string) => `file:///${relative(root, path).split(sep).join("/")}`

  return {
    async writeFile({ path, directory, data = "", encoding, recursive }: FileOptions) {
      const file = inside(path, directory)
      // The phone makes its own folders, such as the documents', when they are first used.
      await mkdir(inside("", directory), { recursive: true })
      if (recursive) await mkdir(dirname(file), { recursive: true })
      await writeFile(file, Buffer.from(data, encoding ? "utf8" : "base64"))
      return { uri: uriOf(file) }
    },
    readFile: async ({ path, directory, encoding }: FileOptions) => ({
      data: (await readFile(inside(path, directory))).toString(encoding ? "utf8" : "base64"),
    }),
    deleteFile: ({ path, directory }: FileOptions) => rm(inside(path, directory)),
    async mkdir({ path, directory, recursive }: FileOptions) {
      const folder = inside(path, directory)
      // The phone refuses this even when asked for the folders above it.
      if (existsSync(folder)) throw new Error(`${path} already exists`)
      await mkdir(folder, { recursive })
    },
    rmdir: ({ path, directory, recursive }: FileOptions) =>
      rm(inside(path, directory), { recursive }),
    async readdir({ path, directory }: FileOptions) {
      const entries = await readdir(inside(path, directory), { withFileTypes: true })
      return {
        files: entries.map((entry) => ({
          name: entry.name,
          type: entry.isDirectory() ? "directory" : "file",
          uri: uriOf(join(inside(path, directory), entry.name)),
        })),
      }
    },
    async stat({ path, directory }: FileOptions) {
      const file = inside(path, directory)
      const found = await stat(file)
      return {
        type: found.isDirectory() ? "directory" : "file",
        size: found.size,
        mtime: found.mtimeMs,
        ctime: found.ctimeMs,
        uri: uriOf(file),
      }
    },
    getUri: async ({ path, directory }: FileOptions) => ({ uri: uriOf(inside(path, directory)) }),
    rename: ({ from, to, directory, toDirectory = directory }: FileOptions) =>
      rename(inside(from, directory), inside(to, toDirectory)),
    async copy({ from, to, directory, toDirectory = directory }: FileOptions) {
      const copy = inside(to, toDirectory)
      if (!existsSync(dirname(copy))) throw new Error(`${to} has no folder`)
      await cp(inside(from, directory), copy, { recursive: true })
      return { uri: uriOf(copy) }
    },
    /** What a file's address in the web view shows. */
    serve: (address: string) => readFile(inside(address, "")),
  }
}
