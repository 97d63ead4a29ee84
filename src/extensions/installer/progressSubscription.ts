import { logger } from "@/core/log"
import { moduleInstaller } from "./bridge"
import { type InstallProgress, readProgress } from "./model/catalog"

/** One listener for the progress of every install. */
export function createProgressSubscription(onProgress: (event: InstallProgress) => void) {
  /** Gives what ends it. Whoever takes it away ends it, even when it isn't complete yet. */
  let registration: Promise<() => void> | null = null

  async function register(): Promise<() => void> {
    const handle = await moduleInstaller().addListener("installProgress", (reported) => {
      const event = readProgress(reported)
      if (event) onProgress(event)
    })
    return () => void handle.remove()
  }

  return {
    /** Resolves once no progress can be missed any more; an installer without progress is fine. */
    async start(): Promise<void> {
      registration ??= register()
      const started = registration
      try {
        await started
      } catch (error) {
        logger.warn("[ombrix] no se pudo registrar installProgress; sigo sin barra", error)
        if (registration === started) registration = null
      }
    },
    async stop(): Promise<void> {
      const ended = registration
      registration = null
      const remove = await ended?.catch(() => null)
      remove?.()
    },
  }
}
