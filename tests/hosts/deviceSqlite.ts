import { existsSync, rmSync } from "node:fs"
import { join } from "node:path"
import Database from "better-sqlite3"

type Values = (string | number | null)[]

export type DeviceSqlite = ReturnType<typeof createDeviceSqlite>

/** Real SQLite files in a folder, opened by name as the phone's plugin and the desktop shell do. */
export function createDeviceSqlite(folder: string) {
  const connections = new Map<string, Database.Database | null>()
  const fileOf = (name: string) => `${encodeURIComponent(name)}.db`
  const pathOf = (name: string) => join(folder, fileOf(name))

  function opened(name: string): Database.Database {
    const database = connections.get(name)
    if (!database) throw new Error(`Database ${name} not opened`)
    return database
  }

  const sqlite = {
    fileOf,
    isOpen: (name: string) => connections.has(name),
    create(name: string) {
      if (connections.has(name)) throw new Error(`Connection ${name} already exists`)
      connections.set(name, null)
    },
    open(name: string) {
      if (!connections.has(name)) throw new Error(`No available connection for ${name}`)
      if (!connections.get(name)) connections.set(name, new Database(pathOf(name)))
    },
    close(name: string) {
      if (!connections.has(name)) throw new Error(`No available connection for ${name}`)
      connections.get(name)?.close()
      connections.delete(name)
    },
    execute(name: string, statements: string) {
      // Of several on one line, the phone runs the first alone; it takes none that answers with rows.
      opened(name).prepare(statements).run()
    },
    query(name: string, statement: string, values: Values = []) {
      const prepared = opened(name).prepare(statement)
      if (prepared.reader) return prepared.all(...values)
      prepared.run(...values)
      return []
    },
    exists: (name: string) => existsSync(pathOf(name)),
    delete(name: string) {
      connections.get(name)?.close()
      if (connections.has(name)) connections.set(name, null)
      for (const part of ["", "-wal", "-shm", "-journal"])
        rmSync(pathOf(name) + part, { force: true })
    },
    /** Closes everything unless the page knows exactly the connections that are open here. */
    isConsistent(names: string[]): boolean {
      const consistent =
        names.length === connections.size && names.every((name) => connections.has(name))
      if (!consistent) sqlite.closeAll()
      return consistent
    },
    closeAll() {
      for (const name of [...connections.keys()]) sqlite.close(name)
    },
  }
  return sqlite
}
