/**
 * A table of its own in the browser's database. Unlike key-value storage, which the browser holds
 * back for minutes after a page has written much, it keeps what it has acknowledged.
 */
export interface DurableTable<Value> {
  readAll(): Promise<Map<string, Value>>
  /** All or nothing; `undefined` removes an entry. */
  write(changes: ReadonlyMap<string, Value | undefined>): Promise<void>
}

const ENTRIES = "entries"

export function durableTable<Value>(
  name: string,
  durability: IDBTransactionDurability = "default",
): DurableTable<Value> {
  let connection: Promise<IDBDatabase> | null = null

  function connect(): Promise<IDBDatabase> {
    connection ??= open(name, () => {
      connection = null
    }).catch((error) => {
      connection = null
      throw error
    })
    return connection
  }

  return {
    async readAll() {
      const entries = (await connect()).transaction(ENTRIES).objectStore(ENTRIES)
      const [keys, values] = await Promise.all([
        answer(entries.getAllKeys()),
        answer<Value[]>(entries.getAll()),
      ])
      return new Map(keys.map((key, index) => [String(key), values[index]!]))
    },
    async write(changes) {
      const transaction = (await connect()).transaction(ENTRIES, "readwrite", { durability })
      const entries = transaction.objectStore(ENTRIES)
      for (const [key, value] of changes) {
        if (value === undefined) entries.delete(key)
        else entries.put(value, key)
      }
      // A page that closes doesn't live to hear the answers, without which nothing commits by itself.
      transaction.commit()
      await new Promise<void>((resolve, reject) => {
        transaction.oncomplete = () => resolve()
        transaction.onabort = () => reject(transaction.error)
      })
    },
  }
}

async function open(name: string, onClosed: () => void): Promise<IDBDatabase> {
  // Chromium keeps a page that was left for the way back, even while it creates its database, and
  // the next page would wait for it for ever. Wanting the same lock makes Chromium drop that page.
  const database = await ("locks" in navigator
    ? navigator.locks.request(name, () => connectTo(name))
    : connectTo(name))
  database.onclose = onClosed
  database.onversionchange = () => {
    database.close()
    onClosed()
  }
  return database
}

function connectTo(name: string): Promise<IDBDatabase> {
  const request = indexedDB.open(name, 1)
  request.onupgradeneeded = () => request.result.createObjectStore(ENTRIES)
  return answer(request)
}

function answer<Result>(request: IDBRequest<Result>): Promise<Result> {
  return new Promise((resolve, reject) => {
    request.onsuccess = () => resolve(request.result)
    request.onerror = () => reject(request.error)
  })
}
