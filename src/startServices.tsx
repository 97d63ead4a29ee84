import {
  AreasBlockedBanner,
  checkpointAreas,
  installAreasIdentityLifecycle,
  openAreasAtBoot,
} from "@/areas/runtime"
import { installActivityService, recordAppOpened, snapshotActivityIdentity } from "@/core/activity"
import { maybeAutoSync, UpdateProgressToast } from "@/core/liveUpdate"
import { reportError } from "@/core/log"
import { requestTab, tabFromPath } from "@/core/navigation"
import { isNativeRuntime } from "@/core/platform"
import { usePreferencesStore } from "@/core/preferences"

/** What runs beside the screens, in this order. Each service follows the signed-in user itself. */
export function startServices() {
  installAreasIdentityLifecycle()
  void openAreasAtBoot()
  installActivityService()
  if (isNativeRuntime()) startPhoneServices().catch(reportFailure)
}

const reportFailure = (error: unknown) => reportError(error, { context: "services" })

async function startPhoneServices() {
  const { initNativeShell, initPush, installPushForUser } = await import("@/core/phone")
  void initNativeShell([checkpointAreas])
  initPush((path) => requestTab(tabFromPath(path))).catch(reportFailure)
  installPushForUser()
  recordAppOpened(snapshotActivityIdentity()).catch(reportFailure)
  void maybeAutoSync(usePreferencesStore.getState().otaMode)
}

export function ServiceNotices() {
  return (
    <>
      <AreasBlockedBanner />
      <UpdateProgressToast />
    </>
  )
}
