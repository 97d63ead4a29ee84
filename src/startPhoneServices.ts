/*
 * Starts the services of the phone app, one after another and without awaiting any of them.
 * Rejections from setting up push and from recording the opening go to the error log.
 */
import { recordAppOpened, snapshotActivityIdentity } from "@/core/activity"
import { maybeAutoSync } from "@/core/liveUpdate"
import { reportError } from "@/core/log"
import { requestTab, tabFromPath } from "@/core/navigation"
import { initNativeShell, initPush, installPushForUser } from "@/core/phone"
import { usePreferencesStore } from "@/core/preferences"
import { checkpointRealOrganizer } from "@/organizer/data/runtime"
import { installTeamSync, teamSyncEnv } from "@/organizer/team/sync"
import { checkpointAreas } from "@/places/runtime"

const reportFailure = (error: unknown) => reportError(error, { context: "services" })

export function startPhoneServices() {
  void initNativeShell([checkpointAreas, checkpointRealOrganizer])
  // The path is reduced to its tab, so that is what gets requested, not the full path.
  initPush((path) => requestTab(tabFromPath(path))).catch(reportFailure)
  installPushForUser()
  installTeamSync(teamSyncEnv)
  recordAppOpened(snapshotActivityIdentity()).catch(reportFailure)
  void maybeAutoSync(usePreferencesStore.getState().otaMode)
}
