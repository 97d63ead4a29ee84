/*
 * Starts the background services and supplies the notices that go with them. Services for the
 * phone and the update toast are loaded by dynamic import, only in the native runtime.
 */
import { lazy, Suspense } from "react"
import { installLocalAiConsentSync } from "@/assistant/onDevice/consent"
import { installActivityService } from "@/core/activity"
import { reportError } from "@/core/log"
import { isNativeRuntime } from "@/core/platform"
import { keepFocusWhileSaving } from "@/core/ui"
import { installRealOrganizerIdentity, openRealOrganizer } from "@/organizer/data/runtime"
import { installRemindersScheduler, remindersEnv } from "@/organizer/items/reminders"
import {
  AreasBlockedBanner,
  installAreasIdentityLifecycle,
  openAreasAtBoot,
} from "@/places/runtime"

/** What runs beside the screens, in this order. Each service follows the signed-in user itself. */
export function startServices() {
  installAreasIdentityLifecycle()
  // Neither opening is awaited, so the services started below can't count on the stores being
  // open.
  void openAreasAtBoot()
  void openRealOrganizer()
  installRealOrganizerIdentity()
  installRemindersScheduler(remindersEnv)
  installActivityService()
  installLocalAiConsentSync()
  keepFocusWhileSaving()
  if (!isNativeRuntime()) return
  // The catch covers a failed import as well as an error thrown while the phone services start.
  import("./startPhoneServices")
    .then(({ startPhoneServices }) => startPhoneServices())
    .catch((error) => reportError(error, { context: "services" }))
}

/**
 * `lazy` expects a default export, so the named component is wrapped as one.
 */
const UpdateProgressToast = lazy(async () => ({
  default: (await import("@/core/liveUpdate")).UpdateProgressToast,
}))

export function ServiceNotices() {
  return (
    <>
      <AreasBlockedBanner />
      {isNativeRuntime() && (
        <Suspense>
          <UpdateProgressToast />
        </Suspense>
      )}
    </>
  )
}
