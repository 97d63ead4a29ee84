/*
 * Opens and closes the organizer's database and supplies what its store needs: a room check and a
 * staging database for copies. Opening acquires the connection, builds the store and then moves
 * the old preferences into it. A successful open is paired with `closeOrganizerDatabase`; a failed
 * one releases the connection itself.
 */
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
const freshStaging = createNativeDb({
  name: STAGING,
  migrations: ORGANIZER_MIGRATIONS,
  freshOnOpen: true,
})
/**
 * Shares its name with `freshStaging` but keeps what is on disk, so its user has to empty it.
 */
const keptStaging = createNativeDb({ name: STAGING, migrations: ORGANIZER_MIGRATIONS })

const openFreshStaging: OpenStaging = async () => ({
  exec: await freshStaging.acquire(await platformDbDeps(STAGING)),
  dispose: freshStaging.discard,
})

/** The desktop's bridge can't delete a database, but every table follows its scopes. */
const openEmptiedStaging: OpenStaging = async () => {
  // Emptied on opening as well as on disposal, because an earlier run may have ended before it
  // could clean up.
  const exec = await keptStaging.acquire(await platformDbDeps(STAGING))
  const empty = () => exec.run("DELETE FROM scopes")
  try {
    await empty()
  } catch (error) {
    // The caller gets no `dispose` when this fails, so the connection has to be released here.
    await keptStaging.release()
    throw error
  }
  return {
    exec,
    async dispose() {
      // A failure is only logged, so that the release still happens; the next opening empties the
      // tables again.
      await empty().catch((error) => {
        logger.warn("[organizer] no se pudo vaciar la base de staging", error)
      })
      await keptStaging.release()
    },
  }
}

/**
 * Only a platform other than the web that has the desktop bridge takes the emptied staging.
 */
const canDeleteDatabases = () => getPlatformKind() === "web" || getDesktopSqliteBridge() === null

async function isRoomCurrent(roomId: string): Promise<boolean> {
  const areas = await getAreasRepositories()
  // While the areas are closed nobody knows: a "no" would cost the items their areas.
  if (!areas) throw new OrganizerValidationError("Áreas locales no disponibles")
  return areas.rooms.hasRoom(roomId)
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
      openStaging: canDeleteDatabases() ? openFreshStaging : openEmptiedStaging,
    })
    // Failing to move the preferences doesn't keep the organizer closed; a key not yet removed is
    // tried again at the next opening.
    await migrateLegacyOrganizerPrefs(store.preferences).catch((error) => {
      logger.warn("[organizer] siembra de preferencias fallida", error)
    })
    return store
  } catch (error) {
    // Without a store the caller has nothing to close, so the acquired connection is given back
    // before the error goes on.
    await organizerDatabase.release()
    throw error
  }
}

export const closeOrganizerDatabase = () => organizerDatabase.release()
export const checkpointRealOrganizer = () => organizerDatabase.checkpoint()
