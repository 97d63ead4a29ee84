import { logger } from "@/core/log"
import { getPlatformKind } from "@/core/platform"
import { createNativeDb, getDesktopSqliteBridge, platformDbDeps } from "@/core/sqlite"
import type { OpenStaging } from "@/organizer/data/copies"
import { ORGANIZER_MIGRATIONS } from "@/organizer/data/database"
import { type OrganizerScope, OrganizerValidationError } from "@/organizer/data/scope"
import { type OrganizerStore, openOrganizerStore } from "@/organizer/data/store"
import { getAreasRepositories } from "@/places/runtime"
import { migrateLegacyOrganizerPrefs } from "./legacySettings"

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

export async function openOrganizerDatabase(
  scope: OrganizerScope,
  isCurrent: () => boolean,
): Promise<OrganizerStore> {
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
}

export const closeOrganizerDatabase = () => organizerDatabase.release()
export const checkpointRealOrganizer = () => organizerDatabase.checkpoint()
