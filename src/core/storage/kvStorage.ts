import { logger } from "@/core/log"

/** The host's key-value storage; a missing or full storage reads as empty and drops writes, which then answer false. */
export const kvStorage = {
  get<T = unknown>(key: string): T | null {
    try {
      return JSON.parse(kvStorage.getRaw(key) ?? "null") as T | null
    } catch {
      return null
    }
  },
  getRaw(key: string): string | null {
    try {
      return localStorage.getItem(key)
    } catch {
      return null
    }
  },
  set(key: string, value: unknown): boolean {
    return kvStorage.setRaw(key, typeof value === "string" ? value : JSON.stringify(value))
  },
  setRaw(key: string, text: string): boolean {
    try {
      localStorage.setItem(key, text)
      return true
    } catch (error) {
      logger.warn("[storage] write failed", key, error)
      return false
    }
  },
  remove(key: string): void {
    try {
      localStorage.removeItem(key)
    } catch (error) {
      logger.warn("[storage] remove failed", key, error)
    }
  },
}
