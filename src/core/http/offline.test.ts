import { onlineManager } from "@tanstack/react-query"
import { AxiosError } from "axios"
import { expect, it, vi } from "vitest"
import { hasNetwork } from "@/core/platform"
import { client, failureReason, isOffline } from "."
import { answerRequests } from "./testing"

it("tells a missing network from a service that doesn't answer, also later", async () => {
  const ask = (onLine: boolean) => {
    vi.stubGlobal("navigator", { onLine })
    return client.get("/devices", { adapter: (config) => Promise.reject(lostAnswer(config)) }).then(
      () => null,
      (error: unknown) => error,
    )
  }
  const offline = await ask(false)
  const unanswered = await ask(true)
  expect([isOffline(offline), isOffline(unanswered)]).toEqual([true, false])
})

it("believes an answer, not a browser that takes itself for offline", async () => {
  vi.stubGlobal("navigator", { onLine: false })
  onlineManager.setOnline(false)
  expect(hasNetwork()).toBe(false)
  answerRequests(() => ({}))
  await client.get("/devices")
  expect([hasNetwork(), onlineManager.isOnline()]).toEqual([true, true])

  window.dispatchEvent(new Event("offline"))
  expect(hasNetwork()).toBe(false)
})

function lostAnswer(config: unknown) {
  return Object.assign(new Error("Network Error"), { isAxiosError: true, config })
}

it.each([
  ["the service's own words", answered(409, { detail: "Name taken" }), "Name taken"],
  ["no status code", answered(500, {}), "The service couldn't do this"],
  ["that a wait helps", answered(429, {}), "Too many attempts, wait a moment"],
  ["that nobody answered", new AxiosError("Network Error"), "The service can't be reached"],
  [
    "nothing of a module's address",
    new TypeError("Failed to fetch dynamically imported module: http://x/a.js"),
    "The service can't be reached",
  ],
  ["the app's own reason", new Error("Min must be below max"), "Min must be below max"],
])("names as the reason %s", (_what, error, text) => {
  expect(failureReason(error)).toBe(text)
})

function answered(status: number, data: object) {
  const response = { status, data, statusText: "", headers: {}, config: {} as never }
  return new AxiosError(`Request failed with status code ${status}`, "ERR", undefined, {}, response)
}
