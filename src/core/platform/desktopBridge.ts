/** The object that the desktop shell puts on the window as `caldrimoDesktop`. */
export interface DesktopBridge {
  isDesktop: boolean
  getVersion?(): unknown
  checkForUpdates?(): Promise<unknown>
  downloadAndInstall?(): Promise<void>
  googleSignIn?(): Promise<{ idToken: string; accessToken?: string }>
  sqlite?: { call(message: string, args?: unknown): Promise<unknown> }
  godot?: { open(document: string): Promise<unknown> }
  lan?: {
    call(operation: string, args?: unknown): Promise<unknown>
    onEvent(listener: (event: unknown) => void): () => void
  }
  ombrix?: {
    call(method: string, args?: unknown): Promise<unknown>
    onProgress(listener: (event: unknown) => void): () => void
  }
}

declare global {
  interface Window {
    caldrimoDesktop?: DesktopBridge
  }
}

export function getDesktopBridge(): DesktopBridge | null {
  return typeof window === "undefined" ? null : (window.caldrimoDesktop ?? null)
}

/** Undefined elsewhere, and where the shell doesn't say. */
export function desktopVersion(): string | undefined {
  const desktop = getDesktopBridge()
  const version = desktop?.isDesktop ? desktop.getVersion?.() : undefined
  return typeof version === "string" && version ? version : undefined
}
