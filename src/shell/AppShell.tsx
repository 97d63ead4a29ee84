/*
 * Builds the frame around the current route's screen: navigation, top bar, background and the
 * overlays above them. shellLayout picks one of three layouts, and the same entries and handlers
 * go to the navigation that belongs to it. The Outlet keeps its place in the tree in all three,
 * which is what saves a screen's state. The drawerOpen state is shared by the menu button, both
 * drawers and the parts that go inert behind them.
 */
import { useMemo, useState } from "react"
import { Outlet } from "react-router"
import { AiChatDrawer } from "@/assistant/chat/drawer"
import { useAiDrawerStore } from "@/assistant/context/screen"
import { features } from "@/core/config"
import { FirstRunGate } from "@/core/firstRun"
import { UnsavedQuestion } from "@/core/navigation"
import { MarketingInterstitial, MarketingModal } from "@/core/operatorConfig"
import { getPlatformKind, useIsAppCovered, useLayoutMode } from "@/core/platform"
import { useAnimationsAllowed } from "@/core/preferences"
import { BrandIcon, cn, keyboardScroll, OverlayBoundary } from "@/core/ui"
import { useTranslation } from "@/i18n"
import { getTabBackgroundOverride, TabBackground } from "@/scenes/background"
import { useMayDraw } from "@/scenes/decoration"
import { BottomBar } from "./chrome/BottomBar"
import { MobileNavDrawer } from "./chrome/MobileNavDrawer"
import { NativeDrawer } from "./chrome/NativeDrawer"
import { NavSidebar } from "./chrome/NavSidebar"
import { buildNavEntries } from "./chrome/navEntries"
import { TopBar } from "./chrome/TopBar"
import { useShellNavigation } from "./useShellNavigation"

/** One frame for all layouts, so that a screen keeps its state when the window changes its width. */
export function AppShell() {
  const { t, i18n } = useTranslation()
  const isDesk = useLayoutMode() === "desktop"
  const layout = shellLayout(isDesk)
  const backgroundEnabled = useBackgroundEnabled()
  // The interstitial is split off because it's drawn as an overlay; the rest is spread into the
  // navigation components, so a new field in the hook's result reaches them too.
  const { interstitial, ...navigation } = useShellNavigation()
  // Kept across layouts: a drawer left open on mobile isn't drawn on desktop, where the flag has
  // no effect, and is open again when the window narrows.
  const [drawerOpen, setDrawerOpen] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: `t` stays the same when the language changes.
  const entries = useMemo(() => buildNavEntries(t, features), [t, i18n.language])
  const chrome = { entries, ...navigation }
  const closeDrawer = () => setDrawerOpen(false)
  // What a screen has covered can't be reached by the keyboard either.
  const covered = { className: "contents", inert: useIsAppCovered() }
  // Goes by the layout mode and not by the chosen layout: a native app in desktop mode keeps its
  // frame usable beside the open assistant, while in other modes the whole frame goes inert.
  const isUnderAssistant = useAiDrawerStore(({ isOpen }) => isOpen) && !isDesk

  return (
    <>
      <div
        data-testid={layout === "native" ? undefined : "desktop-shell"}
        data-viewport={layout === "desktop" ? "desktop" : undefined}
        inert={isUnderAssistant}
        className="isolate flex h-dvh"
      >
        {layout === "desktop" && (
          <div {...covered}>
            <NavSidebar {...chrome} />
          </div>
        )}
        {layout === "native" && (
          <NativeDrawer {...chrome} open={drawerOpen} onClose={closeDrawer} />
        )}
        <div
          inert={drawerOpen && layout !== "desktop"}
          className="flex min-w-0 flex-1 flex-col pt-(--safe-top)"
        >
          <div {...covered}>
            <TopBar
              activeTab={navigation.activeTab}
              start={layout === "native" && <MenuButton onClick={() => setDrawerOpen(true)} />}
            />
          </div>
          {/* The background stays in place while the screen before it scrolls. */}
          <div
            className={cn(
              "relative min-h-0 flex-1",
              layout === "mobile" && "mb-[calc(4.5rem+env(safe-area-inset-bottom))]",
            )}
          >
            <TabBackground
              tab={navigation.activeTab}
              cosmic={layout === "native"}
              enabled={backgroundEnabled}
            />
            <main ref={keyboardScroll} className="relative h-full overflow-y-auto">
              <Outlet />
            </main>
          </div>
        </div>
        {layout === "mobile" && (
          <div {...covered}>
            <BottomBar {...navigation} inert={drawerOpen} />
            <MobileNavDrawer
              {...chrome}
              isOpen={drawerOpen}
              onOpen={() => setDrawerOpen(true)}
              onClose={closeDrawer}
            />
          </div>
        )}
      </div>
      <OverlayBoundary>
        {interstitial && <MarketingInterstitial {...interstitial} />}
      </OverlayBoundary>
      <OverlayBoundary>
        <MarketingModal />
      </OverlayBoundary>
      <OverlayBoundary>{features.aiChat && <AiChatDrawer />}</OverlayBoundary>
      <OverlayBoundary>
        <FirstRunGate />
      </OverlayBoundary>
      <UnsavedQuestion />
    </>
  )
}

/**
 * The platform is asked first, so a native app gets the native layout even at a desktop width.
 * Elsewhere the width decides between desktop and mobile.
 */
function shellLayout(isDesk: boolean): "native" | "desktop" | "mobile" {
  if (getPlatformKind() === "native") return "native"
  return isDesk ? "desktop" : "mobile"
}

/**
 * Switched-off animations win over everything. With them on, an override of true or false beats
 * mayDraw, and just null or undefined falls back to it: override false with mayDraw true gives
 * false.
 */
function useBackgroundEnabled(): boolean {
  const animated = useAnimationsAllowed()
  // Read before the expression below, because a hook called behind && would be skipped at times
  // and break the order of hooks.
  const mayDraw = useMayDraw()
  return animated && (getTabBackgroundOverride() ?? mayDraw)
}

/**
 * Opens the drawer in the native layout. The icon has no text, so the label gives the button its
 * name.
 */
function MenuButton({ onClick }: { onClick: () => void }) {
  const { t } = useTranslation()
  return (
    <button
      type="button"
      aria-label={t("nav.open_menu", "Abrir menú")}
      onClick={onClick}
      className="relative -ml-4 flex h-14 w-14 items-center justify-center"
    >
      <BrandIcon size={34} />
    </button>
  )
}
