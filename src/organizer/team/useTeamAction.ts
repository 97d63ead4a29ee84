import { useState } from "react"
import { logger } from "@/core/log"

/** One action at a time. Its failure stays to be read until the next one starts. */
export function useTeamAction(warning: string) {
  const [state, setState] = useState<"idle" | "busy" | "failed">("idle")

  /** True when it succeeded. */
  async function run(action: () => Promise<unknown>): Promise<boolean> {
    setState("busy")
    try {
      await action()
      setState("idle")
      return true
    } catch (error) {
      logger.warn(warning, error)
      setState("failed")
      return false
    }
  }

  return { isBusy: state === "busy", hasFailed: state === "failed", run }
}
