import { client, isHttpError } from "@/core/http"
import type { BootstrapCaBundle } from "@/provisioning/accessPoint"
import {
  type ProvisionStatus,
  readProvisionStatus,
  type ServiceStatus,
  UNANSWERED,
} from "./model/provisionStatus"

/** Whether anything at all comes back from the service: a phone on a controller's network has no Internet. */
export async function checkBackendReachable(timeoutMs = 5000): Promise<boolean> {
  const address = `${(client.defaults.baseURL ?? "").replace(/\/$/, "")}/health`
  const plain = async (mode: RequestMode) => {
    const signal = AbortSignal.timeout(timeoutMs)
    const answer = await fetch(address, { mode, cache: "no-store", signal })
    return mode === "no-cors" || answer.ok
  }
  const attempts = [
    async () => {
      await client.get("/health", { timeout: timeoutMs, validateStatus: () => true })
      return true
    },
    // A service that refuses this page's requests is reachable all the same.
    () => plain("cors"),
    () => plain("no-cors"),
  ]
  for (const attempt of attempts) {
    if (await attempt().catch(() => false)) return true
  }
  return false
}

export async function fetchBootstrapCa(signal?: AbortSignal): Promise<BootstrapCaBundle> {
  const { data } = await client.get("/devices/bootstrap-ca", { timeout: 10_000, signal })
  // A sign-in page of some network in between answers too, and the controller would believe it.
  if (!data?.bootstrap_host || !data.bootstrap_root_ca_pem) throw new Error("No certificates")
  return data
}

/** The service has answered, but doesn't know what it was asked for. */
const isUnknownTo = (error: unknown) => isHttpError(error) && error.response?.status === 404

/** Never fails: who asks, asks again. */
export async function getProvisionStatus(pairingCode: string): Promise<ProvisionStatus> {
  const request = { params: { pairing_code: pairingCode }, timeout: 5000 }
  return client.get<ServiceStatus>("/devices/provision-status", request).then(
    ({ data }) => readProvisionStatus(data),
    (error) => (isUnknownTo(error) ? readProvisionStatus(null) : UNANSWERED),
  )
}

export async function getProvisionDiagnostic(pairingCode: string): Promise<string | undefined> {
  const request = { params: { pairing_code: pairingCode }, timeout: 5000 }
  const { data } = await client.get("/devices/provision-diagnostic", request)
  const diagnosis = data?.diagnosis
  return typeof diagnosis === "string" && diagnosis.trim() ? diagnosis : undefined
}

export async function postClaimDevice(sessionId: string, pairingCode: string): Promise<void> {
  const body = { session_id: sessionId, pairing_code: pairingCode }
  await client.post("/claim-device", body, { timeout: 12_000 })
}

export interface DeviceStatusByMac {
  found: boolean
  online: boolean
  isUnanswered?: boolean
  serial?: string
  macAddress?: string
}

/** Never fails: who asks, asks again. */
export async function getDeviceStatusByMac(mac: string): Promise<DeviceStatusByMac> {
  const path = `/devices/status/mac/${encodeURIComponent(mac)}`
  return client.get(path, { timeout: 5000 }).then(
    ({ data }) => ({
      found: data?.found === true,
      online: data?.online === true,
      serial: data?.serial || undefined,
      macAddress: data?.mac_address || undefined,
    }),
    (error) => ({ found: false, online: false, isUnanswered: !isUnknownTo(error) }),
  )
}
