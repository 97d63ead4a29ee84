import type { BootstrapCaBundle } from "@/provisioning/accessPoint"
import { fetchBootstrapCa } from "@/provisioning/registration"

export interface CaSource {
  /** A fresh bundle, or the one kept from the wizard's start. */
  latest(signal: AbortSignal): Promise<BootstrapCaBundle>
}

/**
 * Asks for the controller's certificates at once: when they are needed, the phone is on the
 * controller's network and the service out of reach.
 */
export function keepBootstrapCa(): CaSource {
  const kept = fetchBootstrapCa().catch(() => null)
  return {
    async latest(signal) {
      try {
        return await fetchBootstrapCa(signal)
      } catch (error) {
        const early = await kept
        if (early) return early
        throw error
      }
    },
  }
}
