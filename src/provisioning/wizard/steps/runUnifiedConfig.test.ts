import { toast } from "sonner"
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { answerRequests } from "@/core/http/testing"
import { WifiBind } from "@/provisioning/accessPoint"
import { keepBootstrapCa } from "../caSource"
import { runUnifiedConfig } from "./runUnifiedConfig"

vi.mock("@/provisioning/accessPoint/wifiBind", () => ({
  WifiBind: { connectToWifi: vi.fn(), disconnect: vi.fn() },
}))

const bundle = { bootstrap_host: "h", bootstrap_port: 1, bootstrap_root_ca_pem: "pem" }
const network = { ssid: "Barn ", password: " secret " }

let online: boolean
let served: unknown
let posted: [path: string, body: unknown][]
let failing: string
let restartsOn: string
let leaving: AbortController
let hangOn: string

beforeEach(() => {
  online = true
  served = bundle
  posted = []
  failing = restartsOn = hangOn = ""
  leaving = new AbortController()
  for (const level of ["info", "warn", "error"] as const) {
    vi.spyOn(console, level).mockImplementation(() => undefined)
  }
  answerRequests(() => (online ? { data: served } : { status: 0 }))
  vi.mocked(WifiBind.connectToWifi).mockImplementation(async () => {
    online = false
    return { connected: true, networkBound: true }
  })
  vi.mocked(WifiBind.disconnect).mockReset().mockResolvedValue()
  vi.stubGlobal("fetch", async (address: string, { method, body, signal }: RequestInit) => {
    const path = new URL(address, "http://c").pathname.replace(/.*\/api/, "")
    if (path === hangOn) {
      leaving.abort()
      signal?.throwIfAborted()
    }
    if (method === "POST") posted.push([path, body && JSON.parse(String(body))])
    if (path === restartsOn) throw new TypeError("Failed to fetch")
    if (path === failing) return new Response("", { status: 500 })
    return Response.json(path === "/provision-start" ? { pairing_code: "42" } : { mac: "m" })
  })
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.unstubAllGlobals()
})

async function run() {
  const certificates = keepBootstrapCa()
  // The grower needs longer than the service's answer.
  await new Promise((resolve) => setTimeout(resolve))
  return runUnifiedConfig({
    deviceMac: "24:6f:28:ab:cd:ef",
    ssidPrefix: "Velkor_Morvik_EC",
    certificates,
    signal: leaving.signal,
    ...network,
  })
}

it("gives the controller network and certificates, though the phone has lost the Internet", async () => {
  expect(await run()).toEqual({
    success: true,
    config: { ssid: "Barn ", pairingCode: "42", networkBound: true },
  })
  expect(WifiBind.connectToWifi).toHaveBeenCalledWith({ ssid: "Velkor_Morvik_EC_ABCDEF" })
  expect(posted).toEqual([
    ["/provision-start", undefined],
    ["/bootstrap-ca", bundle],
    ["/config", { ssid: "Barn ", pass: " secret " }],
  ])
  expect(WifiBind.disconnect).toHaveBeenCalledTimes(1)
})

it.each(["/health", "/provision-start", "/config"])(
  "lets go of the controller's network once when %s fails or the user leaves there",
  async (path) => {
    failing = path
    expect(await run()).toEqual({ success: false })
    expect(WifiBind.disconnect).toHaveBeenCalledTimes(1)

    hangOn = path
    expect(await run()).toEqual({ success: false })
    expect(WifiBind.disconnect).toHaveBeenCalledTimes(2)
  },
)

it("goes on when the controller restarts before it has answered, and claims no success", async () => {
  restartsOn = "/config"
  const notice = vi.spyOn(toast, "success")
  expect(await run()).toMatchObject({ success: true, config: { pairingCode: "42" } })
  expect(notice).not.toHaveBeenCalled()
  restartsOn = "/provision-start"
  expect(await run()).toEqual({ success: false })
})

it("never gives the controller a web page for certificates", async () => {
  served = "<html>Sign in to this Wi-Fi</html>"
  expect(await run()).toMatchObject({ success: true })
  expect(posted.map(([path]) => path)).toEqual(["/provision-start", "/config"])
})

it("goes on without certificates that the controller can't hold, and never logs the password", async () => {
  bundle.bootstrap_root_ca_pem = "x".repeat(8192)
  expect(await run()).toMatchObject({ success: true })
  expect(posted.map(([path]) => path)).toEqual(["/provision-start", "/config"])
  const logged = (["info", "warn", "error"] as const).flatMap((level) =>
    vi.mocked(console[level]).mock.calls.flat(),
  )
  expect(logged.join()).not.toContain("secret")
})
