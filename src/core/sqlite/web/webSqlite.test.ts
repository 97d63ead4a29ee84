import { expect, it, vi } from "vitest"
import { initWebSqlite } from "./webSqlite"

it("leaves the databases to others when the browser keeps a page that was left", async () => {
  const terminate = vi.fn()
  class FakeWorker {
    postMessage = () => undefined
    terminate = terminate
  }
  vi.stubGlobal("Worker", FakeWorker)
  const sqlite = await initWebSqlite()
  void sqlite.isDatabase("areas")
  window.dispatchEvent(Object.assign(new Event("pagehide"), { persisted: true }))
  expect(terminate).toHaveBeenCalled()
  await expect(sqlite.isDatabase("areas")).rejects.toThrow("The page was left")
})
