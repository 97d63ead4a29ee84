import { useAuthStore } from "@/core/session"
import { getSqliteConnectionManager } from "@/core/sqlite"
import { createLanClient, getLanBridge, type LanCapabilities } from "@/lancopy/desktopLink"
import { openStagingDatabase } from "@/lancopy/staging"
import { AREAS_SCHEMA_VERSION } from "@/places/database"
import { useAreasStatusStore } from "@/places/runtime"
import { areasAccess } from "./areasAccess"
import { mediaFiles } from "./mediaFiles"
import { createLanReceiver } from "./receiver"

export type LanReceiveDeps = NonNullable<ReturnType<typeof realReceiveDeps>>

/** Null where the desktop shell can't receive copies. */
export function realReceiveDeps() {
  const bridge = getLanBridge()
  if (!bridge) return null
  const lan = createLanClient(bridge)
  const accountId = areasAccess.userId
  return {
    lan,
    files: mediaFiles,
    receiver: createLanReceiver({
      lan,
      areas: areasAccess,
      files: mediaFiles,
      openStaging: async (name) => openStagingDatabase(await getSqliteConnectionManager(), name),
    }),
    accountId,
    capabilities(): LanCapabilities {
      const userId = accountId()
      const isOpen = useAreasStatusStore.getState().status.kind === "open"
      return isOpen && userId !== null ? { areas: { schema: AREAS_SCHEMA_VERSION, userId } } : {}
    },
    persist: async (): Promise<boolean> => (await navigator.storage?.persist?.()) ?? false,
    watchAccount(onChange: () => void): () => void {
      let known = accountId()
      return useAuthStore.subscribe(() => {
        if (accountId() === known) return
        known = accountId()
        onChange()
      })
    },
  }
}
