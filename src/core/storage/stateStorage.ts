import type { StateStorage } from "zustand/middleware"
import { kvStorage } from "./kvStorage"

/** For zustand's `persist`, over the same storage as `kvStorage`. */
export const stateStorage: StateStorage = {
  getItem: kvStorage.getRaw,
  setItem: kvStorage.setRaw,
  removeItem: kvStorage.remove,
}
