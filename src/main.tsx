import { lazy, type ReactNode, StrictMode, Suspense } from "react"
import { createRoot } from "react-dom/client"
import { BUILD_CONFIG } from "@/core/config"
import { reportError } from "@/core/log"
import { OperatorConfigLoader } from "@/core/operatorConfig"
import { LanguageSync, MotionAttribute, ThemeApplier } from "@/core/preferences"
import { PersistedReadsProvider, ReconnectRefetch } from "@/core/reads"
import { Toaster } from "@/core/ui"
import { textsReady } from "@/i18n"
import { AppRoot } from "@/shell"
import "@/core/ui/theme.css"

await textsReady

// The local databases and the phone's services load beside the first screen, not before it.
const services = import("./startServices")
services.then(
  ({ startServices }) => startServices(),
  (error) => reportError(error, { level: "critical", context: "services" }),
)
const ServiceNotices = lazy(() =>
  services.then(
    (loaded) => ({ default: loaded.ServiceNotices }),
    (): { default: () => ReactNode } => ({ default: () => null }),
  ),
)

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
      <Suspense>
        <ServiceNotices />
      </Suspense>
      <Toaster />
    </PersistedReadsProvider>
  </StrictMode>,
)
