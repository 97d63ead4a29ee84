import { useState } from "react"
import { Navigate } from "react-router"
import { EULA_VERSION, EulaModal, useFirstRunStore } from "@/core/firstRun"
import { defaultTabRoute } from "@/core/navigation"
import { SplashScreen } from "@/core/splash"
import { WelcomePage } from "./screens"
import { useShellAccess } from "./useShellAccess"

export function WelcomeRoute() {
  const { allowAppShell } = useShellAccess()
  const agreed = useFirstRunStore((record) => record.eulaAcceptedVersion === EULA_VERSION)
  const [splashDone, setSplashDone] = useState(false)

  if (allowAppShell) return <Navigate to={defaultTabRoute()} replace />
  if (!splashDone) {
    return <SplashScreen imageSrc={brandedSplash()} onDone={() => setSplashDone(true)} />
  }
  if (agreed) return <WelcomePage />
  return (
    <div className="h-dvh bg-[#36373F]">
      <EulaModal />
    </div>
  )
}

/** A host can ship its operator's own picture. */
function brandedSplash(): string | undefined {
  const { __BRAND_FLAGS: flags } = window as {
    __BRAND_FLAGS?: { profile?: { assets?: { splash?: string } } }
  }
  return flags?.profile?.assets?.splash || undefined
}
