import { logger } from "@/core/log"
import type { ActivityEvent } from "./types"

type Recorder = (events: ActivityEvent[]) => Promise<void>

let installed: Recorder | null = null
let isKept = true

/** False once the last actions couldn't be written. */
export const isActivityKept = () => isKept

export function registerActivityRecorder(recorder: Recorder): () => void {
  installed = recorder
  return () => {
    if (installed === recorder) installed = null
  }
}

export async function recordActivity(events: readonly ActivityEvent[]): Promise<void> {
  if (!installed || events.length === 0) return
  try {
    await installed(events.map((event) => ({ ...event })))
    isKept = true
  } catch (error) {
    isKept = false
    logger.warn("[activity] no se pudo registrar actividad local", error)
  }
}
