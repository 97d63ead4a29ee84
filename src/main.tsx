import { StrictMode, useEffect } from "react"
import { createRoot } from "react-dom/client"
import { toast } from "sonner"
import { BUILD_CONFIG } from "@/core/config"
import { lazyPart } from "@/core/lazy"
import { OperatorConfigLoader } from "@/core/operatorConfig"
import { hasNetwork, isNativeRuntime } from "@/core/platform"
import { LanguageSync, MotionAttribute, ThemeApplier } from "@/core/preferences"
import { PersistedReadsProvider, ReconnectRefetch } from "@/core/reads"
import { restoreLostSession, useAuthStore } from "@/core/session"
import { OverlayBoundary, Toaster } from "@/core/ui"
import { textsReady, useTranslation } from "@/i18n"
import { AppRoot } from "@/shell"
import "@/core/ui/theme.css"

// The local databases and the phone's services load beside the first screen, not before it.
const Services = lazyPart(
  async () => {
    const { ServiceNotices, startServices } = await import("./startServices")
    startServices()
    return ServiceNotices
  },
  { Waiting: () => null, Failed: ServicesFailed },
)

/** In a browser they have nothing to do before somebody signs in; on the phone they serve the phone too. */
function ServicesInUse() {
  const isSignedIn = useAuthStore(({ user }) => user !== null)
  return (isSignedIn || isNativeRuntime()) && <Services />
}

function ServicesFailed({ onRetry }: { onRetry: () => void }) {
  const { t } = useTranslation()
  useEffect(() => {
    const notice = toast.error(t(hasNetwork() ? "common.something_went_wrong" : "common.offline"), {
      // Areas can't be shown without them: a notice that was closed would leave no way on.
      duration: Number.POSITIVE_INFINITY,
      dismissible: false,
      closeButton: false,
      action: { label: t("common.try_again"), onClick: onRetry },
    })
    return () => void toast.dismiss(notice)
  }, [t, onRetry])
  return null
}

// Built with relative addresses, the app lies in a host's folder, where no path but its own exists.
const routerMode = BUILD_CONFIG.BASE_URL === "./" ? "hash" : "browser"

// Not awaited by the module itself: Safari hangs for good when a page is left or reloaded meanwhile.
Promise.all([textsReady, restoreLostSession()]).then(() =>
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
          <ServicesInUse />
        </OverlayBoundary>
        <Toaster />
      </PersistedReadsProvider>
    </StrictMode>,
  ),
)
