import { SystemBars, SystemBarsStyle, SystemBarType } from "@capacitor/core"
import { Keyboard, KeyboardResize } from "@capacitor/keyboard"
import { StatusBar, Style } from "@capacitor/status-bar"
import { logger } from "@/core/log"
import { App, BACK_EVENT, closeLayersOnBack, getPlatformKind } from "@/core/platform"

type Checkpoint = () => Promise<void>

/** `checkpoints` write the local databases out whenever the app leaves the foreground. */
export async function initNativeShell(checkpoints: readonly Checkpoint[] = []): Promise<void> {
  if (getPlatformKind() !== "native") return

  closeLayersOnBack()
  await guarded("App", async () => {
    await Promise.all([
      App.addListener("backButton", ({ canGoBack }) => {
        const back = new CustomEvent(BACK_EVENT, { cancelable: true })
        if (!window.dispatchEvent(back)) return
        if (canGoBack) window.history.back()
        else void App.exitApp()
      }),
      App.addListener("appStateChange", ({ isActive }) => {
        if (isActive) return
        for (const checkpoint of checkpoints) {
          checkpoint().catch((error) => logger.warn("[native] checkpoint falló", error))
        }
      }),
    ])
  })
  await guarded("StatusBar", async () => {
    await StatusBar.setStyle({ style: Style.Dark })
    await StatusBar.setOverlaysWebView({ overlay: false })
    // Or Android goes back to its own style whenever the phone is turned.
    await SystemBars.setStyle({ style: SystemBarsStyle.Dark, bar: SystemBarType.StatusBar })
  })
  darkenUnderStatusBar()
  applySafeAreaInset()
  await guarded("Keyboard", async () => {
    await Keyboard.setResizeMode({ mode: KeyboardResize.Body })
    await Keyboard.setAccessoryBarVisible({ isVisible: true })
  })
}

async function guarded(plugin: string, setUp: () => Promise<void>): Promise<void> {
  try {
    await setUp()
  } catch (error) {
    logger.warn(`[native] ${plugin} no se pudo configurar`, error)
  }
}

/** Android 15 and later lay the page under the bar all the same. */
function darkenUnderStatusBar(): void {
  const dark = document.createElement("div")
  dark.className =
    "pointer-events-none fixed inset-x-0 top-0 z-toast h-[env(safe-area-inset-top)] bg-black"
  document.body.append(dark)
}

function applySafeAreaInset(): void {
  requestAnimationFrame(() => {
    const probe = document.createElement("div")
    probe.style.cssText =
      "position:fixed;width:0;height:0;visibility:hidden;padding-top:env(safe-area-inset-top)"
    document.body.append(probe)
    const inset = Number.parseInt(getComputedStyle(probe).paddingTop, 10) || 0
    probe.remove()
    if (inset > 0) document.documentElement.style.setProperty("--sat", `${inset}px`)
  })
}
