import { act, renderHook } from "@testing-library/react"
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { useStore } from "zustand"
import { useAutoSave } from "./autoSave"
import { createFormStore } from "./formStore"

describe("saving by itself", () => {
  let answer: { resolve(): void; reject(error: Error): void }
  const sent = vi.fn()
  const form = () => createFormStore({ a: 0, b: 0 }, { receivedOnly: true })
  let store: ReturnType<typeof form>

  const tab = () =>
    renderHook(() => {
      const state = useStore(store)
      const mutateAsync = (patch: object) => {
        sent(patch)
        return new Promise<void>((resolve, reject) => {
          answer = { resolve, reject }
        })
      }
      return useAutoSave({
        ...state,
        values: state,
        hasRemoteUpdatePending: false,
        mutation: { mutateAsync },
      })
    })

  const wait = (ms: number) => act(() => vi.advanceTimersByTimeAsync(ms))
  const type = (key: "a" | "b", value: number) => act(() => store.getState().setValue(key, value))

  beforeEach(() => {
    vi.useFakeTimers()
    sent.mockReset()
    store = form()
    store.getState().hydrateReported({ a: 1, b: 1 })
  })
  afterEach(() => {
    vi.useRealTimers()
  })

  it("sends the fields left within half a second as one patch, and says when it is saved", async () => {
    const { result: saving } = tab()
    saving.current.triggerSave()
    await wait(600)
    expect(sent).not.toHaveBeenCalled()

    type("a", 2)
    saving.current.triggerSave()
    await wait(400)
    type("b", 3)
    saving.current.triggerSave()
    await wait(500)
    expect(sent).toHaveBeenCalledExactlyOnceWith({ a: 2, b: 3 })
    expect(saving.current.status).toBe("saving")

    answer.resolve()
    await wait(0)
    expect(saving.current.status).toBe("saved")
    await wait(2000)
    expect(saving.current.status).toBe("idle")
  })

  it("sends a field that was left during a save once that save has ended", async () => {
    const { result: saving } = tab()
    type("a", 2)
    saving.current.triggerSave()
    await wait(500)
    type("b", 3)
    saving.current.triggerSave()
    await wait(3000)
    expect(sent).toHaveBeenCalledTimes(1)
    answer.resolve()
    await wait(500)
    expect(sent).toHaveBeenLastCalledWith({ b: 3 })
  })

  it("sends a change once when its tab closes, and still learns that it was stored", async () => {
    const { unmount } = tab()
    type("a", 2)
    unmount()
    expect(sent).toHaveBeenCalledExactlyOnceWith({ a: 2 })
    tab().unmount()
    answer.resolve()
    await wait(5000)
    expect(store.getState()).toMatchObject({ a: 2, isDirty: false })
    expect(sent).toHaveBeenCalledTimes(1)
  })

  it("says that half of a pair isn't saved while the other half is unknown", async () => {
    store = createFormStore({ a: 0, b: 0 }, { receivedOnly: true, savePairs: [["a", "b"]] })
    store.getState().hydrateReported({ a: 1 })
    const { result: saving } = tab()
    type("a", 2)
    saving.current.triggerSave()
    await wait(500)
    expect(saving.current.status).toBe("error")
    type("b", 3)
    saving.current.triggerSave()
    await wait(500)
    expect(sent).toHaveBeenCalledExactlyOnceWith({ a: 2, b: 3 })
  })

  it("sends a change at once when the app goes to the background", async () => {
    const { result: saving } = tab()
    type("a", 2)
    saving.current.triggerSave()
    const visibility = vi.spyOn(document, "visibilityState", "get").mockReturnValue("hidden")
    act(() => void document.dispatchEvent(new Event("visibilitychange")))
    visibility.mockRestore()
    expect(sent).toHaveBeenCalledExactlyOnceWith({ a: 2 })
  })

  it("repeats a failed save only after a further change", async () => {
    const { result: saving } = tab()
    type("a", 2)
    saving.current.triggerSave()
    await wait(500)
    answer.reject(new Error("no"))
    await wait(0)
    expect(saving.current.status).toBe("error")
    saving.current.triggerSave()
    await wait(600)
    expect(sent).toHaveBeenCalledTimes(1)
    type("b", 3)
    saving.current.triggerSave()
    await wait(500)
    expect(sent).toHaveBeenLastCalledWith({ a: 2, b: 3 })
  })

  it("remembers a failure when its tab opens again, and repeats it only when asked", async () => {
    const first = tab()
    type("a", 2)
    first.result.current.triggerSave()
    first.unmount()
    answer.reject(new Error("no"))
    await wait(0)

    const { result: saving } = tab()
    expect(saving.current.status).toBe("error")
    saving.current.triggerSave()
    await wait(600)
    expect(sent).toHaveBeenCalledTimes(1)
    act(saving.current.retry)
    expect(sent).toHaveBeenCalledTimes(2)
    answer.resolve()
    await wait(0)
    expect(saving.current.status).toBe("saved")
    expect(store.getState()).toMatchObject({ isDirty: false, failedStamp: undefined })
  })
})
