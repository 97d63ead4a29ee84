import { useEffect } from "react"
import { isNativeRuntime } from "@/core/platform"
import { ownerKeyOfUser, useAuthStore } from "@/core/session"
import { kvStorage } from "@/core/storage"

/** Where key-value storage holds what this user left unfinished, if anything. */
export function useUnfinishedKey(name: string): string {
  const owner = ownerKeyOfUser(useAuthStore(({ user }) => user))
  return `caldrimo-unfinished:${owner}:${name}`
}

/**
 * A phone may end the app in the middle, as behind a call: the next start finds the value then, but
 * not after it was finished or left. In a browser, another tab would find it too.
 */
export function useKeepUnfinished(key: string, value: object | null): void {
  useEffect(() => {
    if (!value || !isNativeRuntime()) return
    kvStorage.set(key, value)
    return () => kvStorage.remove(key)
  }, [key, value])
}
