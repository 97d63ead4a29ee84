import { useEffect } from "react"
import { logger } from "@/core/log"
import { isNativeRuntime } from "@/core/platform"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { durableTable } from "@/core/storage"

// Key-value storage is written out late: what was saved a moment ago would come back as unfinished.
const table = durableTable<object>("caldrimo-unfinished")

function keep(key: string, value?: object): void {
  table
    .write(new Map([[key, value]]))
    .catch((error) => logger.warn("[unfinished] it wasn't noted", error))
}

/**
 * A phone may end the app in the middle, as behind a call, and the service the session: afterwards,
 * `goOn` gets the value that the same user had left, but not after it was finished or given up. In a
 * browser, another tab would find it too.
 */
export function useUnfinished<Value extends object>(
  name: string,
  value: Value | null,
  goOn: (kept: Value) => void,
): void {
  const owner = useAuthStore(({ user }) => ownerKeyOfUser(user))
  const key = `${owner}:${name}`
  useEffect(() => {
    if (!isNativeRuntime()) return
    let isHere = true
    const find = async () => {
      const kept = (await table.readAll()).get(key)
      if (isHere && kept) goOn(kept as Value)
    }
    find().catch((error) => logger.warn("[unfinished] it can't be read", error))
    return () => {
      isHere = false
    }
  }, [key, goOn])
  useEffect(() => {
    if (!value || !owner || !isNativeRuntime()) return
    keep(key, value)
    return () => {
      // A session that ended under the form hasn't finished it.
      if (ownerKeyOfUser(useAuthStore.getState().user) === owner) keep(key)
    }
  }, [key, owner, value])
}
