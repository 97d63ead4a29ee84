import { Capacitor } from "@capacitor/core"
import { renderHook } from "@testing-library/react"
import { expect, it, vi } from "vitest"
import { kvStorage } from "@/core/storage"
import { useKeepUnfinished } from "./unfinished"

it.each([true, false])("leaves nothing for a browser's other tabs to find: %s", (isPhone) => {
  vi.spyOn(Capacitor, "isNativePlatform").mockReturnValue(isPhone)
  const note = { text: "Mites" }
  const { unmount } = renderHook(() => useKeepUnfinished("note", note))
  expect(kvStorage.get("note")).toEqual(isPhone ? note : null)
  unmount()
  expect(kvStorage.get("note")).toBeNull()
})
