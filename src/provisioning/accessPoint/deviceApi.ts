import { BUILD_CONFIG } from "@/core/config"

const DEVICE_AP_BASE_URL = BUILD_CONFIG.CONTROLLER_URL ?? "http://192.168.4.1"

export interface ScannedNetwork {
  ssid: string
  /** dBm; nearer to zero is stronger. */
  rssi: number
}

interface DeviceRequest {
  method?: "GET" | "POST"
  headers?: Record<string, string>
  body?: string
  mode?: RequestMode
  timeoutMs: number
  /** Ends the call before its time: the user has gone. */
  signal?: AbortSignal
}

type CallOptions = Pick<DeviceRequest, "signal"> & { timeoutMs?: number }

function send(path: string, { timeoutMs, signal, ...request }: DeviceRequest): Promise<Response> {
  const limit = AbortSignal.timeout(timeoutMs)
  return fetch(`${DEVICE_AP_BASE_URL}${path}`, {
    mode: "cors",
    ...request,
    signal: signal ? whicheverFirst(signal, limit) : limit,
  })
}

/** `AbortSignal.any` is too new: on a phone whose web view isn't updated, every call would fail. */
function whicheverFirst(...signals: AbortSignal[]): AbortSignal {
  const ending = new AbortController()
  for (const signal of signals) {
    const end = () => ending.abort(signal.reason)
    if (signal.aborted) end()
    signal.addEventListener("abort", end, { signal: ending.signal })
  }
  return ending.signal
}

/** The controller has answered, and won't. */
export class ControllerRefusal extends Error {}

async function deviceRequest(path: string, request: DeviceRequest): Promise<unknown> {
  const answer = await send(path, request)
  if (!answer.ok) throw new ControllerRefusal(`HTTP ${answer.status}`)
  const text = await answer.text()
  try {
    return JSON.parse(text) ?? {}
  } catch {
    return {}
  }
}

const JSON_BODY = { "Content-Type": "application/json" }

export async function getDeviceHealth({ timeoutMs = 2000, signal }: CallOptions = {}) {
  return (await deviceRequest("/api/health", { timeoutMs, signal })) as { mac?: string }
}

export async function scanDeviceNetworks({ timeoutMs = 15_000, signal }: CallOptions = {}) {
  const found = await deviceRequest("/api/scan", { timeoutMs, signal })
  if (!Array.isArray(found)) return []
  // Hidden networks are found without their names: those are typed.
  return (found as ScannedNetwork[]).filter((network) => network?.ssid)
}

export async function startDeviceProvisioning({ timeoutMs = 10_000, signal }: CallOptions = {}) {
  const request = { method: "POST", headers: JSON_BODY, timeoutMs, signal } as const
  return (await deviceRequest("/api/provision-start", request)) as { pairing_code?: string }
}

/** Sent blind: the controller gives this call no CORS headers, so its answer can't be read. */
export async function pushBootstrapCa(
  body: string,
  { timeoutMs = 10_000, signal }: CallOptions = {},
): Promise<void> {
  const headers = { "Content-Type": "text/plain" }
  await send("/api/bootstrap-ca", {
    method: "POST",
    mode: "no-cors",
    headers,
    body,
    timeoutMs,
    signal,
  })
}

export async function sendDeviceNetworkConfig(
  network: { ssid: string; pass: string },
  { timeoutMs = 10_000, signal }: CallOptions = {},
): Promise<void> {
  const body = JSON.stringify(network)
  await deviceRequest("/api/config", {
    method: "POST",
    headers: JSON_BODY,
    body,
    timeoutMs,
    signal,
  })
}
