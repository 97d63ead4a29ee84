import { create } from "zustand"

interface RemindersRevokedStore {
  /** Reminders were on, and the phone took the permission away. */
  revoked: boolean
  setRevoked: (revoked: boolean) => void
}

export const useRemindersRevokedStore = create<RemindersRevokedStore>((set) => ({
  revoked: false,
  setRevoked: (revoked) => set({ revoked }),
}))
