/*
 * Plays the splash for users who may not enter the app shell yet, then shows the welcome page or
 * the EULA. Users who may enter are redirected to the default tab instead. The next screen is
 * mounted once its fetch is done or the splash has ended, whichever comes first, so a slow fetch
 * can't hold back the switch.
 */
import { Activity, useEffect, useState } from "react"
import { Navigate } from "react-router"
import { EULA_VERSION, useFirstRunStore } from "@/core/firstRun"
import { defaultTabRoute } from "@/core/navigation"
import { SplashScreen } from "@/shell/splash"
import { EulaScreen, prefetchWelcome, WelcomePage } from "./screens"
import { useShellAccess } from "./useShellAccess"

export function WelcomeRoute() {
  const { allowAppShell } = useShellAccess()
  // An acceptance of any other version doesn't count, so raising EULA_VERSION asks the user again.
  const agreed = useFirstRunStore((record) => record.eulaAcceptedVersion === EULA_VERSION)
  const [splashDone, setSplashDone] = useState(false)
  const [isFetched, setFetched] = useState(false)

  useEffect(() => {
    if (!allowAppShell) void prefetchWelcome(agreed).then(() => setFetched(true))
  }, [allowAppShell, agreed])

  // replace keeps this route out of the history, so Back doesn't lead to it again.
  if (allowAppShell) return <Navigate to={defaultTabRoute()} replace />
  return (
    <>
      {!splashDone && (
        <SplashScreen imageSrc={brandedSplash()} onDone={() => setSplashDone(true)} />
      )}
      {(isFetched || splashDone) && <AfterSplash agreed={agreed} isCovered={!splashDone} />}
    </>
  )
}

/** Drawn while the splash plays, so that it stands there when the splash ends. */
function AfterSplash({ agreed, isCovered }: { agreed: boolean; isCovered: boolean }) {
  // Under the splash the page is inert and clipped to the screen height, so it takes no focus and
  // adds no scrolling.
  if (agreed) {
    return (
      <div inert={isCovered} className={isCovered ? "h-dvh overflow-hidden" : "h-dvh"}>
        <WelcomePage />
      </div>
    )
  }
  // A dialog would open above the splash.
  return (
    <Activity mode={isCovered ? "hidden" : "visible"}>
      <EulaScreen />
    </Activity>
  )
}

/** A host can ship its operator's own picture. */
function brandedSplash(): string | undefined {
  const { __BRAND_FLAGS: flags } = window as {
    __BRAND_FLAGS?: { profile?: { assets?: { splash?: string } } }
  }
  // Any level may be absent, and an empty path counts as none.
  return flags?.profile?.assets?.splash || undefined
}
