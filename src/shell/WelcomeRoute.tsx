import { Activity, useEffect, useState } from "react"
import { Navigate } from "react-router"
import { EULA_VERSION, useFirstRunStore } from "@/core/firstRun"
import { defaultTabRoute } from "@/core/navigation"
import { SplashScreen } from "@/shell/splash"
import { EulaScreen, prefetchWelcome, WelcomePage } from "./screens"
import { useShellAccess } from "./useShellAccess"

export function WelcomeRoute() {
  const { allowAppShell } = useShellAccess()
  const agreed = useFirstRunStore((record) => record.eulaAcceptedVersion === EULA_VERSION)
  const [splashDone, setSplashDone] = useState(false)

  useEffect(() => {
    if (!allowAppShell) void prefetchWelcome(agreed)
  }, [allowAppShell, agreed])

  if (allowAppShell) return <Navigate to={defaultTabRoute()} replace />
  return (
    <>
      {!splashDone && (
        <SplashScreen imageSrc={brandedSplash()} onDone={() => setSplashDone(true)} />
      )}
      {/* Drawn out of sight while the splash plays, so that it stands there when the splash ends. */}
      <Activity mode={splashDone ? "visible" : "hidden"}>
        {agreed ? <WelcomePage /> : <EulaScreen />}
      </Activity>
    </>
  )
}

/** A host can ship its operator's own picture. */
function brandedSplash(): string | undefined {
  const { __BRAND_FLAGS: flags } = window as {
    __BRAND_FLAGS?: { profile?: { assets?: { splash?: string } } }
  }
  return flags?.profile?.assets?.splash || undefined
}
