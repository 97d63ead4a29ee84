import { registerPlugin } from "@capacitor/core"

export interface Pairing {
  session: string
  sas: string
  desktop: {
    name: string
    warnings: string[]
    /** "ok", or why the desktop can't take the areas. */
    areas?: string
  }
}

/** The phone's native sender: it reads the desktop's code, pairs, and sends a session's folder. */
export interface RedIvavPlugin {
  /** Ends whatever runs, and tells the desktop. */
  cancel(): Promise<void>
  scanAndPair(options: { areasSchema?: number; areasUserId?: string }): Promise<Pairing>
  awaitAccepted(): Promise<void>
  addListener(
    event: "progress",
    listener: (progress: { sent: number; total: number }) => void,
  ): Promise<{ remove(): Promise<void> }>
  send(options: { session: string }): Promise<{ files: number; missing: number }>
  awaitOutcome(): Promise<{ state: string; reason?: string }>
}

export const RedIvav = registerPlugin<RedIvavPlugin>("RedIvav")
