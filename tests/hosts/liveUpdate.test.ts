import { expect, it, vi } from "vitest"
import { type FakePhone, installPhone } from "./phone"

const BUNDLE = "new bundle"
const CHECKSUM = await checksumOf(BUNDLE)

async function checksumOf(text: string) {
  const digest = await crypto.subtle.digest("SHA-256", new TextEncoder().encode(text))
  return Buffer.from(digest).toString("hex")
}

async function phoneWithUpdates(checksum: string) {
  const phone: FakePhone = installPhone(async () => undefined)
  vi.resetModules()
  const manifest = { version: "2.0.0", url: "https://bundles.test/2.0.0.zip", checksum }
  vi.stubGlobal("fetch", async (address: string) =>
    address.endsWith(".json") ? Response.json(manifest) : new Response(BUNDLE),
  )
  const { realClient } = await import("@/core/liveUpdate/updateClient")
  const updater = await import("@/core/liveUpdate/mobileUpdater")
  /** As somebody does who looks for an update of that version; "later" leaves it to the next start. */
  async function update(version: string, start: "now" | "later" = "now") {
    Object.assign(manifest, { version, rollback: true })
    const check = await updater.checkMobileUpdate(realClient, "https://bundles.test/latest.json")
    await updater.downloadAndApplyMobileUpdate(check, realClient, () => start === "now")
    return (await realClient.getCurrentBundle()).bundleId
  }
  return { phone, update }
}

it("starts a downloaded bundle once the phone has verified it", async () => {
  const { update } = await phoneWithUpdates(CHECKSUM)
  expect(await update("2.0.0")).toBe("2.0.0")
})

it("goes on with the running bundle when the checksum is wrong", async () => {
  const { phone, update } = await phoneWithUpdates("0".repeat(64))
  await expect(update("2.0.0")).rejects.toThrow("Checksum")
  expect(phone.callsOf("LiveUpdate", "reload")).toHaveLength(0)
})

it("starts a bundle that was downloaded for the next start, and goes back to an earlier one", async () => {
  const { update } = await phoneWithUpdates(CHECKSUM)
  expect(await update("2.0.0", "later")).toBe(null)
  expect(await update("2.0.0")).toBe("2.0.0")
  expect(await update("2.1.0")).toBe("2.1.0")
  expect(await update("2.0.0")).toBe("2.0.0")
})

it("keeps no bundle but the running one, the next one and the new one", async () => {
  const { phone, update } = await phoneWithUpdates(CHECKSUM)
  for (const version of ["2.0.0", "2.1.0", "2.2.0"]) await update(version)
  await update("2.3.0", "later")
  await update("2.4.0", "later")
  const { getDownloadedBundles } = phone.plugins.LiveUpdate!
  expect(getDownloadedBundles!({})).toEqual({ bundleIds: ["2.2.0", "2.3.0", "2.4.0"] })
})
