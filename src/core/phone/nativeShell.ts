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
  })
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
