import { expect, it, vi } from "vitest"
import { type FakePhone, installPhone } from "./phone"

const BUNDLE = "new bundle"

async function phoneWithUpdate(checksum: string) {
  const phone: FakePhone = installPhone(async () => undefined)
  vi.resetModules()
  vi.stubGlobal("fetch", async (address: string) =>
    address.endsWith(".json")
      ? Response.json({ version: "2.0.0", url: "https://bundles.test/2.0.0.zip", checksum })
      : new Response(BUNDLE),
  )
  const { realClient } = await import("@/core/liveUpdate/updateClient")
  const updater = await import("@/core/liveUpdate/mobileUpdater")
  const check = await updater.checkMobileUpdate(realClient, "https://bundles.test/latest.json")
  return { phone, check, apply: () => updater.downloadAndApplyMobileUpdate(check) }
}

it("starts a downloaded bundle once the phone has verified it", async () => {
  const digest = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(BUNDLE))
  const { phone, check, apply } = await phoneWithUpdate(Buffer.from(digest).toString("hex"))
  expect(check).toMatchObject({ currentBundleId: null, hasUpdate: true })
  await apply()
  expect(phone.callsOf("LiveUpdate", "reload")).toHaveLength(1)
})

it("goes on with the running bundle when the checksum is wrong", async () => {
  const { phone, apply } = await phoneWithUpdate("0".repeat(64))
  await expect(apply()).rejects.toThrow("Checksum")
  expect(phone.callsOf("LiveUpdate", "reload")).toHaveLength(0)
})
