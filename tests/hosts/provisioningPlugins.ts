import type { Plugins } from "./phonePlugins"

const CONTROLLER = "/__controller/api"
const CLAIMS = "/api/v1/unit-claims"
const STORED_ATTEMPT = "fake-phone-provisioning-attempt"

interface Account {
  accountId: string
  token: string
}

/** How the fake phone reaches a new controller: the local service plays it. */
export function provisioningPlugins(): Plugins {
  return {
    WifiBind: {
      async connectToWifi({ ssid }: { ssid: string }) {
        const { mac } = await healthOf()
        const inRange = mac && ssid.endsWith(mac.replaceAll(":", "").slice(-6))
        return inRange
          ? { connected: true, networkBound: true }
          : { connected: false, networkBound: false, error: `${ssid} is not in range` }
      },
      disconnect: () => undefined,
    },
    WifiBindV3: {
      requestWifiAccess: () => ({ granted: true }),
      async connectToWifi({ ssid }: { ssid: string }) {
        const { unit } = await healthOf()
        return ssid === `OMBRI-V3-${unit}`
          ? { state: "WIFI_BOUND" }
          : { state: "ERROR", error: "WIFI_NETWORK_UNAVAILABLE" }
      },
      release: () => ({ state: "IDLE" }),
    },
    ProvisioningV3: {
      requestQr: readLabel,
      requestCodeEntry: readLabel,
      async checkUnitOwnership({ token }: { token: string }) {
        const { id } = await readLabel()
        return askService(`/ownership/${id}`, token)
      },
      async connectAndScan() {
        const networks: { ssid: string }[] = await askController("/scan")
        const { unit } = await healthOf()
        return { id: unit, networks: networks.map(({ ssid }) => ({ id: ssid, label: ssid })) }
      },
      async submitWifi({ networkId, password, accountId }: Record<string, string>) {
        if (!/^.{8,63}$/.test(password ?? "")) throw new Error("WIFI_PASSWORD_INVALID")
        const { unit } = await healthOf()
        await askController("/config", { ssid: networkId, pass: password })
        keep({
          pending: true,
          id: unit,
          env: "local",
          accountId,
          attemptId: crypto.randomUUID(),
          claimStatus: "PENDING",
          createdAtMs: Date.now(),
        })
        return { configurationSaved: true }
      },
      recoverPending: stored,
      async resumePendingStatus() {
        return { state: "READY", wifi: (await healthOf()).wifi }
      },
      async createClaim({ token }: Account) {
        const { id, attemptId } = stored()
        const claim = await askService(`/${attemptId}`, token, "PUT", { unitId: id })
        keep({ ...stored(), claimStatus: "CREATED", claimExpiresAt: claim.expiresAt })
        return claim
      },
      async getClaimStatus({ token }: Account) {
        const claim = await askService(`/${stored().attemptId}`, token)
        keep({ ...stored(), claimStatus: claim.status })
        return claim
      },
      async cancelClaim({ token, attemptId }: Account & { attemptId: string }) {
        // An attempt that never became a claim has nothing to cancel at the service.
        if (stored().claimStatus === "PENDING") return { status: "CANCELLED" }
        return askService(`/${attemptId}`, token, "DELETE")
      },
      closeAttempt({ attemptId }: { attemptId: string }) {
        const closed = stored().attemptId === attemptId
        if (closed) localStorage.removeItem(STORED_ATTEMPT)
        return { closed }
      },
      cancel: () => undefined,
    },
  }
}

const stored = () => JSON.parse(localStorage.getItem(STORED_ATTEMPT) ?? '{"pending":false}')
const keep = (attempt: object) => localStorage.setItem(STORED_ATTEMPT, JSON.stringify(attempt))

/** The camera sees the controller that is about to be added. */
async function readLabel() {
  const { unitId } = await (await fetch("/__local/new-controller")).json()
  return { id: unitId, env: "local" }
}

async function healthOf(): Promise<{ mac?: string; unit?: string; wifi?: string }> {
  const answer = await fetch(`${CONTROLLER}/health`)
  return answer.ok ? answer.json() : {}
}

async function askController(path: string, body?: object) {
  const answer = await fetch(`${CONTROLLER}${path}`, {
    method: body ? "POST" : "GET",
    body: body && JSON.stringify(body),
  })
  if (!answer.ok) throw new Error("V3_LOCAL_REQUEST_FAILED")
  return answer.json()
}

async function askService(path: string, token: string, method = "GET", body?: object) {
  const answer = await fetch(`${CLAIMS}${path}`, {
    method,
    headers: { authorization: `Bearer ${token}`, "content-type": "application/json" },
    body: body && JSON.stringify(body),
  })
  if (answer.status === 401) throw new Error("CLAIM_AUTH_EXPIRED")
  if (!answer.ok) throw new Error("CLAIM_REQUEST_FAILED")
  return answer.json()
}
