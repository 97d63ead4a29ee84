import type { Refusal } from "./reply.ts"

/** What a phone reaches after reading the code on a desktop's screen. */
export interface DesktopEnd {
  pair(phone: PhoneOffer): PairedDesktop
}

export interface PhoneOffer {
  name: string
  areasSchema?: number
  areasUserId?: string
  /** The desktop ended the copy, or went on with it. */
  decided: (outcome: { state: string; reason?: string }) => void
  accepted: () => void
  failed: (why: Refusal) => void
}

export interface PairedDesktop {
  session: string
  sas: string
  verdict: string
  announce(manifest: string): void
  receive(name: string, bytes: Buffer): void
  /** Everything has been sent. */
  complete(): void
  leave(): void
}

export type LanNetwork = ReturnType<typeof createLanNetwork>

/** The room's network: devices that share one can copy areas. */
export function createLanNetwork() {
  let shown: DesktopEnd | null = null
  const cameras = new Set<(desktop: DesktopEnd) => void>()
  return {
    showCode(desktop: DesktopEnd | null): void {
      shown = desktop
      if (!desktop) return
      for (const see of cameras) see(desktop)
      cameras.clear()
    },
    /** A camera looks until there is a code to see. */
    readCode: (): Promise<DesktopEnd> =>
      shown ? Promise.resolve(shown) : new Promise((resolve) => cameras.add(resolve)),
  }
}
