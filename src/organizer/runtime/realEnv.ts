import { logger } from "@/core/log"
import { getPlatformKind } from "@/core/platform"
import { useAuthStore } from "@/core/session"
import {
  createNativeDb,
  getDesktopSqliteBridge,
  isLocalSqliteAvailable,
  platformDbDeps,
} from "@/core/sqlite"
import type { OpenStaging } from "@/organizer/copies"
import { ORGANIZER_MIGRATIONS } from "@/organizer/database"
import {
  cancelAllOrganizerNotifications,
  organizerNotificationsPort,
} from "@/organizer/notifications"
import {
  makeOrganizerScope,
  type OrganizerScope,
  OrganizerScopeError,
  OrganizerValidationError,
} from "@/organizer/scope"
import { openOrganizerStore } from "@/organizer/store"
import { getAreasRepositories } from "@/places/runtime"
import { migrateLegacyOrganizerPrefs } from "./legacySettings"
import type { OrganizerEnv } from "./organizerChain"

const DATABASE = "organizer"
const STAGING = "organizer_restore_staging"

const organizerDatabase = createNativeDb({ name: DATABASE, migrations: ORGANIZER_MIGRATIONS })
const organizerStagingDatabase = createNativeDb({
  name: STAGING,
  migrations: ORGANIZER_MIGRATIONS,
  freshOnOpen: true,
})

const openStaging: OpenStaging = async () => ({
  exec: await organizerStagingDatabase.acquire(await platformDbDeps(STAGING)),
  dispose: organizerStagingDatabase.discard,
})

/** The desktop's bridge can't delete a database, which a restore needs. */
const canStage = () => getPlatformKind() === "web" || getDesktopSqliteBridge() === null

async function isRoomCurrent(roomId: string): Promise<boolean> {
  const areas = await getAreasRepositories()
  // While the areas are closed nobody knows: a "no" would cost the items their areas.
  if (!areas) throw new OrganizerValidationError("Áreas locales no disponibles")
  return (await areas.rooms.getRoom(roomId)) !== null
}

export function currentOrganizerScope(): OrganizerScope | null {
  const { user } = useAuthStore.getState()
  if (!user) return null
  try {
    return makeOrganizerScope(user.id, user.tenant_id)
  } catch (error) {
    if (error instanceof OrganizerScopeError) return null
    throw error
  }
}

export const realOrganizerEnv: OrganizerEnv = {
  available: isLocalSqliteAvailable,
  scope: currentOrganizerScope,

  async open(scope, isCurrent) {
    const executor = await organizerDatabase.acquire(await platformDbDeps(DATABASE))
    try {
      const store = await openOrganizerStore(executor, scope, {
        isCurrent,
        isRoomCurrent,
        ...(canStage() ? { openStaging } : {}),
      })
      await migrateLegacyOrganizerPrefs(store.preferences).catch((error) => {
        logger.warn("[organizer] siembra de preferencias fallida", error)
      })
      return store
    } catch (error) {
      await organizerDatabase.release()
      throw error
    }
  },

  close: organizerDatabase.release,
  checkpoint: organizerDatabase.checkpoint,

  /** The phone would go on reminding the next user of the last one's tasks. */
  async onScopeLeft() {
    const port = organizerNotificationsPort()
    if (port) await cancelAllOrganizerNotifications(port)
  },
}
