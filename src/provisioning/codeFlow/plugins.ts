import { registerPlugin } from "@capacitor/core"
import { logger } from "@/core/log"
import type { SceneOption } from "@/provisioning/targetLink"
import type { StoredAttempt } from "./model/attempt"
import type { ClaimStatus } from "./model/claimStatus"

type Session = { sessionId: string }
type Account = { accountId: string; token: string }

export interface ScannedUnit {
  id: string
  env?: string | null
}

/** Reads labels, talks to the controller in its own network, and claims it at the service. */
export interface ProvisioningV3Plugin {
  requestQr(session: Session): Promise<ScannedUnit>
  requestCodeEntry(session: Session): Promise<ScannedUnit>
  checkUnitOwnership(options: Session & { token: string }): Promise<{ status: string }>
  connectAndScan(session: Session): Promise<{ id: string; networks: SceneOption[] }>
  submitWifi(
    options: Session & { networkId: string; password: string; accountId: string },
  ): Promise<{ configurationSaved: boolean }>
  recoverPending(options: object): Promise<StoredAttempt>
  resumePendingStatus(session: Session): Promise<{ state: string; wifi: string }>
  createClaim(account: Account): Promise<{ expiresAt: string }>
  getClaimStatus(account: Account): Promise<ClaimStatus>
  cancelClaim(account: Account & { attemptId: string }): Promise<{ status: string }>
  closeAttempt(attempt: { accountId: string; attemptId: string }): Promise<{ closed: boolean }>
  cancel(session: Session): Promise<void>
}

export interface WifiBindV3Plugin {
  requestWifiAccess(): Promise<{ granted: boolean; error?: string }>
  connectToWifi(network: {
    ssid: string
    attemptId: string
  }): Promise<{ state: string; error?: string }>
  release(binding: { attemptId: string }): Promise<{ state: string; error?: string }>
}

const UNSUPPORTED = "PLATFORM_UNSUPPORTED"

const unsupported = () => Promise.reject(new Error(UNSUPPORTED))
const notBound = async () => ({ state: "ERROR", error: UNSUPPORTED })

const browserProvisioning: ProvisioningV3Plugin = {
  requestQr: unsupported,
  requestCodeEntry: unsupported,
  checkUnitOwnership: unsupported,
  connectAndScan: unsupported,
  submitWifi: unsupported,
  recoverPending: unsupported,
  resumePendingStatus: unsupported,
  createClaim: unsupported,
  getClaimStatus: unsupported,
  cancelClaim: unsupported,
  closeAttempt: unsupported,
  cancel: async () => undefined,
}

const browserWifi: WifiBindV3Plugin = {
  async requestWifiAccess() {
    logger.warn("[WifiBindV3] Wi-Fi binding is unavailable outside Android")
    return { granted: false, error: UNSUPPORTED }
  },
  connectToWifi: notBound,
  release: notBound,
}

export const ProvisioningV3 = registerPlugin<ProvisioningV3Plugin>("ProvisioningV3", {
  web: browserProvisioning,
})

export const WifiBindV3 = registerPlugin<WifiBindV3Plugin>("WifiBindV3", { web: browserWifi })
