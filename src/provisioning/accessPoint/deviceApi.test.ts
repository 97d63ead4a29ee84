import { expect, it, vi } from "vitest"
import { getDeviceHealth } from "./deviceApi"

it("ends a call when its time is up or the user leaves, in an older web view too", async () => {
  Reflect.deleteProperty(AbortSignal, "any")
  vi.stubGlobal("fetch", (_address: string, { signal }: { signal: AbortSignal }) => {
    return new Promise((_, reject) => {
      signal.addEventListener("abort", () => reject(signal.reason))
    })
  })
  const leaving = new AbortController()
  const left = getDeviceHealth({ signal: leaving.signal })
  const late = getDeviceHealth({ signal: new AbortController().signal, timeoutMs: 1 })
  leaving.abort(new Error("left"))
  await expect(left).rejects.toThrow("left")
  await expect(late).rejects.toMatchObject({ name: "TimeoutError" })
})
