import { registerPlugin } from "@capacitor/core"

/** The phone's native sender: it reads the desktop's code, pairs, and sends a session's folder. */
export interface RedIvavPlugin {
  /** Ends whatever runs, and tells the desktop. */
  cancel(): Promise<void>
  scanAndPair(options: { areasSchema?: number; areasUserId?: string }): Promise<unknown>
  awaitAccepted(): Promise<void>
  addListener(
    event: "progress",
    listener: (progress: unknown) => void,
  ): Promise<{ remove(): Promise<void> }>
  send(options: { session: string }): Promise<{ files: number; missing: number }>
  awaitOutcome(): Promise<{ state: string; reason?: string }>
}

export const RedIvav = registerPlugin<RedIvavPlugin>("RedIvav")
