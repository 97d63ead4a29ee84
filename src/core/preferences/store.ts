import { create } from "zustand"
import { createJSONStorage, persist } from "zustand/middleware"
import { answeredIdentity, client } from "@/core/http"
import { errorMessageOr, logger } from "@/core/log"
import {
  type BoundIdentity,
  currentBoundIdentity,
  isBoundIdentityCurrent,
  ownerKey,
  useAuthStore,
} from "@/core/session"
import { stateStorage } from "@/core/storage"
import { rememberLook } from "./lastLook"
import { normalizeThemeMode, type ThemeMode } from "./model/choices"
import {
  firstChange,
  migrateSettings,
  normalizePreferencePatch,
  type UserPreferences,
} from "./model/preferences"

const PATH = "/user/preferences"

type SaveOutcome = "noop" | "applied" | "discarded"

const IDLE_SAVE = {
  preferencesSaveStatus: "idle" as "idle" | "saving" | "saved" | "error",
  savingPreferenceKey: null as string | null,
  savedPreferenceKey: null as string | null,
  saveError: null as string | null,
  failedPreferenceKey: null as string | null,
}

const NOT_LOADED = {
  isLoading: false,
  preferencesLoadStatus: "idle" as "idle" | "loading" | "ready" | "error",
  preferencesError: null as string | null,
  preferencesOwnerKey: null as string | null,
  /** The last read failed, also while it is tried again. */
  readFailed: false,
  preferences: null as UserPreferences | null,
  ...IDLE_SAVE,
}

/** Settings that never leave this device. */
interface DeviceSettings {
  otaMode: "auto" | "manual"
  localAiEnabled: boolean
  localAiSelectedVariant: string | null
}

type PreferencesState = typeof NOT_LOADED &
  DeviceSettings & {
    theme: ThemeMode
    fetchPreferences(): Promise<void>
    retryFetchPreferences(): Promise<void>
    updatePreferences(patch: UserPreferences): Promise<SaveOutcome>
    clearPreferences(): void
    setTheme(theme: ThemeMode): Promise<void>
    setOtaMode(mode: DeviceSettings["otaMode"]): void
    setLocalAiEnabled(enabled: boolean): void
    setLocalAiSelectedVariant(variant: string | null): void
  }

const requestError = (error: unknown) =>
  errorMessageOr(error instanceof Error ? error : null, "preferences-request-failed")

/** The answer's part of the state; a network's sign-in page is no copy of the preferences. */
function received(answer: unknown, owner: string) {
  if (typeof answer !== "object" || !answer) throw new Error("preferences-unreadable")
  const preferences = answer as UserPreferences
  rememberLook(owner, preferences)
  return { preferences, theme: normalizeThemeMode(preferences.theme), readFailed: false }
}

const sendAs = (identity: BoundIdentity) => ({
  __caldrimoBoundIdentity: identity,
  __caldrimoBoundToken: identity.token,
})

export const usePreferencesStore = create<PreferencesState>()(
  persist(
    (set, get) => {
      // Every load, save and clear supersedes the ones before it: only the newest answer counts.
      let generation = 0
      let loading: { key: string; done: Promise<void> } | null = null

      function isCurrent(started: number, answer: unknown, sentAs: BoundIdentity): boolean {
        return (
          started === generation &&
          isBoundIdentityCurrent(answeredIdentity(answer, sentAs), useAuthStore.getState()) &&
          get().preferencesOwnerKey === ownerKey(sentAs)
        )
      }

      function clearPreferences() {
        generation += 1
        loading = null
        set(NOT_LOADED)
      }

      async function load(identity: BoundIdentity, keepsReady: boolean): Promise<void> {
        const started = generation
        try {
          const answer = await client.get<UserPreferences>(PATH, sendAs(identity))
          if (!isCurrent(started, answer, identity)) return
          set({
            isLoading: false,
            preferencesLoadStatus: "ready",
            preferencesError: null,
            ...received(answer.data, ownerKey(identity)),
          })
        } catch (error) {
          if (!isCurrent(started, error, identity)) return
          logger.error("Failed to fetch user preferences:", error)
          const failed = {
            isLoading: false,
            preferencesError: requestError(error),
            readFailed: true,
          }
          set(
            keepsReady
              ? failed
              : { ...failed, preferencesLoadStatus: "error", preferences: null, theme: "auto" },
          )
        }
      }

      function fetchPreferences(): Promise<void> {
        const identity = currentBoundIdentity()
        if (!identity) {
          clearPreferences()
          return Promise.resolve()
        }
        const state = get()
        if (state.preferencesSaveStatus === "saving") return Promise.resolve()
        const owner = ownerKey(identity)
        const key = `${owner}\0${identity.token}`
        if (loading?.key === key) return loading.done

        generation += 1
        const isSameOwner = state.preferencesOwnerKey === owner
        const keepsReady =
          isSameOwner && state.preferencesLoadStatus === "ready" && state.preferences !== null
        set({
          ...IDLE_SAVE,
          isLoading: !keepsReady,
          preferencesLoadStatus: keepsReady ? "ready" : "loading",
          preferencesError: null,
          preferencesOwnerKey: owner,
          ...(isSameOwner ? {} : { preferences: null, theme: "auto", readFailed: false }),
        })
        const started = {
          key,
          done: load(identity, keepsReady).finally(() => {
            if (loading === started) loading = null
          }),
        }
        loading = started
        return started.done
      }

      /** Shows the service's state again after a save whose result no longer counts. */
      function reconcile(owner: string) {
        const identity = currentBoundIdentity()
        const { preferencesOwnerKey, preferencesSaveStatus } = get()
        if (!identity || ownerKey(identity) !== owner || preferencesOwnerKey !== owner) return
        if (preferencesSaveStatus !== "saving") return
        set(IDLE_SAVE)
        void fetchPreferences()
      }

      async function updatePreferences(patch: UserPreferences): Promise<SaveOutcome> {
        const identity = currentBoundIdentity()
        const state = get()
        const isReady =
          identity &&
          state.preferencesLoadStatus === "ready" &&
          state.preferencesOwnerKey === ownerKey(identity)
        if (!isReady || !state.preferences) throw new Error("preferences-not-ready")
        if (state.preferencesSaveStatus === "saving") throw new Error("preferences-save-in-flight")

        const body = normalizePreferencePatch(patch)
        const saveKey = firstChange(body, state.preferences)
        if (!saveKey) return "noop"

        generation += 1
        const started = generation
        set({ ...IDLE_SAVE, preferencesSaveStatus: "saving", savingPreferenceKey: saveKey })
        try {
          const answer = await client.patch<UserPreferences>(PATH, body, sendAs(identity))
          if (!isCurrent(started, answer, identity)) {
            reconcile(ownerKey(identity))
            return "discarded"
          }
          set({
            ...IDLE_SAVE,
            preferencesSaveStatus: "saved",
            savedPreferenceKey: saveKey,
            ...received(answer.data, ownerKey(identity)),
          })
          return "applied"
        } catch (error) {
          if (isCurrent(started, error, identity)) {
            logger.error("Failed to update user preferences:", error)
            set({
              ...IDLE_SAVE,
              preferencesSaveStatus: "error",
              saveError: requestError(error),
              failedPreferenceKey: saveKey,
            })
          } else {
            reconcile(ownerKey(identity))
          }
          throw error
        }
      }

      return {
        ...NOT_LOADED,
        theme: "auto",
        otaMode: "auto",
        localAiEnabled: false,
        localAiSelectedVariant: null,
        fetchPreferences,
        retryFetchPreferences: fetchPreferences,
        updatePreferences,
        clearPreferences,
        setTheme: (theme) =>
          updatePreferences({ theme }).then(
            () => {},
            () => {},
          ),
        setOtaMode: (otaMode) => set({ otaMode }),
        setLocalAiEnabled: (localAiEnabled) => set({ localAiEnabled }),
        setLocalAiSelectedVariant: (localAiSelectedVariant) => set({ localAiSelectedVariant }),
      }
    },
    {
      name: "caldrimo-settings-storage",
      version: 3,
      storage: createJSONStorage(() => stateStorage),
      partialize: ({ theme, otaMode, localAiEnabled, localAiSelectedVariant }) => ({
        theme,
        otaMode,
        localAiEnabled,
        localAiSelectedVariant,
      }),
      migrate: (stored) => migrateSettings(stored) as PreferencesState,
    },
  ),
)
