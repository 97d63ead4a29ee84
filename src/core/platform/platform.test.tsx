import { act, renderHook } from "@testing-library/react"
import type { DetachedWindowAPI } from "happy-dom"
import { afterEach, beforeEach, describe, expect, it, vi } from "vitest"
import { getPlatformKind, useLayoutMode } from "./platform"
import { useOnlineStatus } from "./useOnlineStatus"

afterEach(() => {
  delete window.caldrimoDesktop
  vi.useRealTimers()
})

describe("the layout", () => {
  const layoutAt = (width: number) => {
    ;(window as unknown as { happyDOM: DetachedWindowAPI }).happyDOM.setViewport({ width })
    return renderHook(useLayoutMode).result.current
  }

  it("follows the width in a browser and is always the desktop's in the desktop shell", () => {
    expect([layoutAt(1023), layoutAt(1024)]).toEqual(["mobile", "desktop"])
    window.caldrimoDesktop = { isDesktop: true }
    expect(layoutAt(600)).toBe("desktop")
  })

  it("trusts only a bridge that says it is the desktop's", () => {
    window.caldrimoDesktop = { isDesktop: "true" as unknown as boolean }
    expect(getPlatformKind()).toBe("web")
  })
})

describe("the settled online state", () => {
  beforeEach(() => vi.useFakeTimers())
  const network = (type: "online" | "offline") => act(() => window.dispatchEvent(new Event(type)))
  const wait = (ms: number) => act(() => vi.advanceTimersByTime(ms))

  it("ignores short drops and follows long ones", () => {
    const { result } = renderHook(useOnlineStatus)
    network("offline")
    wait(1500)
    expect(result.current).toEqual({ isOnline: false, isOnlineStable: true })
    network("online")
    wait(1500)
    network("offline")
    wait(1999)
    expect(result.current.isOnlineStable).toBe(true)
    wait(1)
    expect(result.current.isOnlineStable).toBe(false)
  })
})
