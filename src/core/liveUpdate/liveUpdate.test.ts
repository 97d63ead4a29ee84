import { beforeEach, describe, expect, it, vi } from "vitest"
import {
  checkMobileUpdate,
  downloadAndApplyMobileUpdate,
  fetchLatestMeta,
  maybeAutoSync,
  syncMobileUpdate,
} from "./mobileUpdater"
import { compareVersions } from "./model/versions"
import type { UpdateClient } from "./updateClient"

const MANIFEST = "https://bundles.test/latest-mobile.json"
const LATEST = { version: "1.4.0", url: "https://bundles.test/1.4.0.zip", checksum: "abc123" }

function phoneRunning(
  manifest: unknown,
  running: { bundle?: string; app?: string } = {},
): UpdateClient {
  return {
    fetch: async () => Response.json(manifest),
    getCurrentBundle: async () => ({ bundleId: running.bundle ?? null }),
    getAppInfo: async () => ({ version: running.app ?? "1.0.0" }),
    downloadBundle: vi.fn(async () => undefined),
    setNextBundle: vi.fn(async () => undefined),
    reload: vi.fn(async () => undefined),
    isNativePlatform: () => true,
  }
}

beforeEach(() => {
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
})

it.each([
  ["1.2", "1.2.0", 0],
  ["1.2.10", "1.2.9", 1],
  ["1.2.3.9", "1.2.3.1", 0],
  ["1.9.9", "2.0.0", -1],
  ["1.4.0-beta", "1.4.0", 0],
])("compares %s with %s", (a, b, expected) => {
  expect(compareVersions(a, b)).toBe(expected)
})

describe("checkMobileUpdate", () => {
  it.each([
    [{}, { bundle: "1.3.9" }, true],
    [{}, { bundle: "1.4.0" }, false],
    [{}, { bundle: "1.5.0" }, false],
    [{ rollback: true }, { bundle: "1.5.0" }, true],
    [{}, { app: "1.4.0" }, false],
    [{}, { app: "1.3.0" }, true],
  ])("offers 1.4.0 with %j to %j: %s", async (manifest, running, expected) => {
    const client = phoneRunning({ ...LATEST, ...manifest }, running)
    expect((await checkMobileUpdate(client, MANIFEST)).hasUpdate).toBe(expected)
  })

  it.each(["version", "url", "checksum"])("refuses a manifest without %s", async (member) => {
    for (const value of ["", undefined]) {
      const client = phoneRunning({ ...LATEST, [member]: value })
      await expect(checkMobileUpdate(client, MANIFEST)).rejects.toThrow(member)
    }
  })

  it("gives up when the manifest doesn't arrive in time", async () => {
    const client = phoneRunning(LATEST)
    client.fetch = (_, { signal }) =>
      new Promise((_resolve, reject) => {
        signal?.addEventListener("abort", () => reject(signal.reason))
      })
    await expect(fetchLatestMeta(client, MANIFEST, 10)).rejects.toThrow()
  })
})

describe("an update", () => {
  it("is downloaded with its checksum and started", async () => {
    const client = phoneRunning(LATEST)
    await syncMobileUpdate(client, MANIFEST)
    expect(client.downloadBundle).toHaveBeenCalledWith({
      bundleId: "1.4.0",
      url: LATEST.url,
      checksum: LATEST.checksum,
    })
    expect(client.setNextBundle).toHaveBeenCalledWith({ bundleId: "1.4.0" })
    expect(client.reload).toHaveBeenCalled()
  })

  it.each([
    [false, 1],
    [true, 0],
  ])("that nobody asked for, with the app touched %s, reloads %i times", async (touched, times) => {
    const client = phoneRunning(LATEST)
    vi.stubGlobal("navigator", { userActivation: { hasBeenActive: touched } })
    await maybeAutoSync("auto", client, MANIFEST)
    expect(client.setNextBundle).toHaveBeenCalled()
    expect(client.reload).toHaveBeenCalledTimes(times)
  })

  it("leaves the running bundle alone when the download can't be verified", async () => {
    const client = phoneRunning(LATEST)
    client.downloadBundle = () => Promise.reject(new Error("checksum"))
    const check = await checkMobileUpdate(client, MANIFEST)
    await expect(downloadAndApplyMobileUpdate(check, client)).rejects.toThrow("checksum")
    expect(client.setNextBundle).not.toHaveBeenCalled()
    expect(client.reload).not.toHaveBeenCalled()
  })

  it("for a newer app isn't downloaded", async () => {
    const client = phoneRunning({ ...LATEST, minAppVersion: "2.0.0" }, { app: "1.9.9" })
    await syncMobileUpdate(client, MANIFEST)
    const check = await checkMobileUpdate(client, MANIFEST)
    await expect(downloadAndApplyMobileUpdate(check, client)).rejects.toThrow("min 2.0.0")
    expect(client.downloadBundle).not.toHaveBeenCalled()
  })
})
