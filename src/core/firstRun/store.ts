/*
 * Remembers on the device which agreement was accepted and when, whether onboarding is done and
 * which version's notes were seen. Each action sets its fields, and persist then writes the record
 * to storage.
 */
import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { stateStorage } from "@/core/storage"

/**
 * Raising this makes an acceptance stored under an older version, such as 1.2, count no longer, so
 * the user is asked again.
 */
export const EULA_VERSION = "1.3"

export type FirstRunStore = {
  /**
   * Null until an agreement has been accepted.
   */
  eulaAcceptedVersion: string | null
  /**
   * UTC time in ISO format, from the device's own clock.
   */
  eulaAcceptedAt: string | null
  onboardingDone: boolean
  /** The desktop version whose notes were shown last. */
  lastSeenVersion: string | null
  acceptEula(version: string): void
  markOnboardingDone(): void
  setLastSeenVersion(version: string): void
}

/** One record for the device, whoever signs in on it. */
export const useFirstRunStore = create<FirstRunStore>()(
  persist(
    (set) => ({
      eulaAcceptedVersion: null,
      eulaAcceptedAt: null,
      onboardingDone: false,
      lastSeenVersion: null,
      // Sets version and time in one step, so neither is stored without the other.
      acceptEula: (version) =>
        set({ eulaAcceptedVersion: version, eulaAcceptedAt: new Date().toISOString() }),
      markOnboardingDone: () => set({ onboardingDone: true }),
      setLastSeenVersion: (version) => set({ lastSeenVersion: version }),
    }),
    {
      name: "caldrimo-firstrun-storage",
      version: 0,
      storage: createJSONStorage(() => stateStorage),
      // Keeps the actions out of the record; a new field must be added here to survive a restart.
      partialize: ({ eulaAcceptedVersion, eulaAcceptedAt, onboardingDone, lastSeenVersion }) => ({
        eulaAcceptedVersion,
        eulaAcceptedAt,
        onboardingDone,
        lastSeenVersion,
      }),
    },
  ),
)
