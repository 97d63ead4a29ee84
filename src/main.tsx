import { lazy, StrictMode, Suspense } from "react"
import { createRoot } from "react-dom/client"
import { toast } from "sonner"
import { BUILD_CONFIG } from "@/core/config"
import { reportError } from "@/core/log"
import { OperatorConfigLoader } from "@/core/operatorConfig"
import { hasNetwork, isNativeRuntime } from "@/core/platform"
import { LanguageSync, MotionAttribute, ThemeApplier } from "@/core/preferences"
import { PersistedReadsProvider, ReconnectRefetch } from "@/core/reads"
import { restoreLostSession, signedIn } from "@/core/session"
import { OverlayBoundary, Toaster } from "@/core/ui"
import { i18n, textsReady } from "@/i18n"
import { AppRoot } from "@/shell"
import "@/core/ui/theme.css"

await Promise.all([textsReady, restoreLostSession()])

// The local databases and the phone's services load beside the first screen, not before it. Areas
// can't be shown without them, so a file that doesn't arrive is asked for until it does.
async function loadServices(): Promise<typeof import("./startServices")> {
  try {
    return await import("./startServices")
  } catch (error) {
    reportError(error, { context: "services" })
    // The server may answer well, and only lack the files of an app that it has replaced.
    const reason = hasNetwork() ? "common.something_went_wrong" : "common.offline"
    toast.error(i18n.t(reason), { id: "services" })
    await new Promise((resolve) => setTimeout(resolve, 3000))
    return loadServices()
  }
}

// In a browser they have nothing to do before somebody signs in; on the phone they serve the phone too.
const services = (isNativeRuntime() ? Promise.resolve() : signedIn()).then(loadServices)
services
  .then(({ startServices }) => startServices())
  .catch((error) => reportError(error, { level: "critical", context: "services" }))
const ServiceNotices = lazy(async () => ({ default: (await services).ServiceNotices }))

// Built with relative addresses, the app lies in a host's folder, where no path but its own exists.
const routerMode = BUILD_CONFIG.BASE_URL === "./" ? "hash" : "browser"

createRoot(document.getElementById("root")!).render(
  <StrictMode>
    <PersistedReadsProvider>
      <ThemeApplier />
      <MotionAttribute />
      <LanguageSync />
      <OperatorConfigLoader />
      <ReconnectRefetch>
        <AppRoot routerMode={routerMode} />
      </ReconnectRefetch>
      <OverlayBoundary>
        <Suspense>
          <ServiceNotices />
        </Suspense>
      </OverlayBoundary>
      <Toaster />
    </PersistedReadsProvider>
  </StrictMode>,
)
