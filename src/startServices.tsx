import {
  AreasBlockedBanner,
  checkpointAreas,
  installAreasIdentityLifecycle,
  openAreasAtBoot,
} from "@/areas/runtime"
import { installActivityService, recordAppOpened, snapshotActivityIdentity } from "@/core/activity"
import { maybeAutoSync, UpdateProgressToast } from "@/core/liveUpdate"
import { requestTab, tabFromPath } from "@/core/navigation"
import { isNativeRuntime } from "@/core/platform"
import { usePreferencesStore } from "@/core/preferences"

/** What runs beside the screens, in this order. Each service follows the signed-in user itself. */
export function startServices() {
  installAreasIdentityLifecycle()
  void openAreasAtBoot()
  installActivityService()
  if (isNativeRuntime()) void startPhoneServices()
}

async function startPhoneServices() {
  const { initNativeShell, initPush, installPushForUser } = await import("@/core/phone")
  void initNativeShell([checkpointAreas])
  void initPush((path) => requestTab(tabFromPath(path)))
  installPushForUser()
  void recordAppOpened(snapshotActivityIdentity())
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
