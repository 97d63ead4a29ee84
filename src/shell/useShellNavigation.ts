/*
 * Connects the shell's tabs to the router and to the marketing interstitial. A click is counted
 * first and then either navigates or, when an interstitial is due, leaves its tab waiting.
 * Dismissing the interstitial opens the waiting tab. Alongside, the hook keeps the tab navigator
 * registered and records changes of screen.
 */
import { useCallback, useEffect, useRef, useState } from "react"
import { useLocation, useNavigate } from "react-router"
import { recordActivity } from "@/core/activity"
import {
  clearRoomParam,
  historyLocation,
  registerNavTabNavigator,
  routeForTab,
  tabFromPath,
  useGuardedRouter,
} from "@/core/navigation"
import {
  isInterstitialDue,
  useMarketingUiStore,
  useOperatorConfigStore,
} from "@/core/operatorConfig"
import { extensionAction } from "@/extensions/catalogue"

/** An extension opens in its own screen, or else in its page of the store. */
function extensionRoute(slug: string): string {
  // Encoding the slug keeps a slash in it from adding a segment to the path.
  const action = extensionAction(slug)
  return action?.type === "navigate" ? action.path : `/extensions/${encodeURIComponent(slug)}`
}

export function useShellNavigation() {
  const navigate = useNavigate()
  const activeTab = tabFromPath(useLocation().pathname)
  const marketing = useOperatorConfigStore((config) => config.marketing)
  const campaign = marketing.campaigns.find(({ active }) => active)
  /** The tab that opens once the interstitial is gone. */
  const [waitingTab, setWaitingTab] = useState<string | null>(null)

  const goToTab = useCallback(
    (tab: string) => {
      navigate(tab === "history" ? historyLocation("global") : routeForTab(tab))
    },
    [navigate],
  )

  const onNavClick = (tab: string, route?: string) => {
    // Read at the click, without subscribing to the count. The number taken here is from before
    // the increment, hence the + 1 below.
    const { tabSwitchCount, incrementTabSwitch } = useMarketingUiStore.getState()
    incrementTabSwitch()
    if (campaign && isInterstitialDue(tabSwitchCount + 1, marketing.triggerEveryNTabs)) {
      setWaitingTab(tab)
    } else if (route) {
      navigate(route)
    } else {
      goToTab(tab)
    }
  }

  // Does nothing while no tab waits, so the effect below may call it at any time.
  const dismissInterstitial = useCallback(() => {
    if (waitingTab === null) return
    setWaitingTab(null)
    goToTab(waitingTab)
  }, [waitingTab, goToTab])

  // If the campaign ends while a tab waits, the interstitial disappears and nobody could dismiss
  // it; this opens the tab instead.
  useEffect(() => {
    if (!campaign) dismissInterstitial()
  }, [campaign, dismissInterstitial])

  useGuardedRouter()
  useTabEffects(activeTab, goToTab)

  return {
    activeTab,
    onNavClick,
    onNavigateToExtension: (slug: string) => onNavClick("extensions", extensionRoute(slug)),
    interstitial:
      waitingTab !== null && campaign
        ? {
            content: campaign.content,
            durationSeconds: marketing.displayDurationSeconds,
            onDismiss: dismissInterstitial,
          }
        : null,
  }
}

function useTabEffects(activeTab: string, goToTab: (tab: string) => void) {
  // Stays null until the first run ends, so the starting tab isn't recorded. A later run with the
  // same tab records nothing either.
  const previousTab = useRef<string | null>(null)
  useEffect(() => {
    if (activeTab !== "rooms") clearRoomParam()
    const unregister = registerNavTabNavigator(goToTab, activeTab)
    if (previousTab.current && previousTab.current !== activeTab) {
      void recordActivity([{ eventType: "screen_viewed", screenId: activeTab }])
    }
    previousTab.current = activeTab
    // As the effect's cleanup this runs before the next registration, so the old navigator goes
    // first.
    return unregister
  }, [activeTab, goToTab])
}
