import { expect, it, vi } from "vitest"
import { client, isOffline } from "."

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

function lostAnswer(config: unknown) {
  return Object.assign(new Error("Network Error"), { isAxiosError: true, config })
}
