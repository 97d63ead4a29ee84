import { fireEvent } from "@testing-library/react"
import { afterEach, expect, it, vi } from "vitest"
import { cropMediaStore } from "./cropMediaStore"
import { photoPath } from "./model/mediaPath"
import { pickImageFile } from "./pickImageFile"

afterEach(() => vi.useRealTimers())

it.each(["areas/a1/bg.jpg", "ombricrop/media/../../areas/a1/bg.jpg", "ombricrop/media//bg.jpg"])(
  "never touches %s",
  async (path) => {
    await expect(cropMediaStore.deleteFile(path)).rejects.toThrow()
    await expect(cropMediaStore.resolveSrc(path)).rejects.toThrow()
  },
)

it("keeps each owner's photos in a folder of their own", () => {
  expect(photoPath("c1", "p")).toBe("ombricrop/media/c1/p.jpg")
  for (const owner of ["..", "", "a/b", "a\\b"]) expect(() => photoPath(owner, "p")).toThrow()
})

it("waits for a large photo, but not for a dismissed chooser", async () => {
  vi.useFakeTimers()
  const dismissed = pickImageFile()
  window.dispatchEvent(new Event("focus"))
  await vi.advanceTimersByTimeAsync(1500)
  expect(await dismissed).toBeNull()

  let loaded = () => {}
  vi.stubGlobal(
    "FileReader",
    class {
      result = "data:image/png;base64,AAAA"
      onload = () => {}
      readAsDataURL() {
        loaded = () => this.onload()
      }
    },
  )
  const picked = pickImageFile()
  const input = document.querySelector<HTMLInputElement>("input[type=file]")!
  Object.defineProperty(input, "files", {
    value: [new File(["x"], "bud.png", { type: "image/png" })],
  })
  window.dispatchEvent(new Event("focus"))
  fireEvent.change(input)
  await vi.advanceTimersByTimeAsync(10_000)
  loaded()
  expect(await picked).toEqual({ data: "AAAA", mimeType: "image/png", name: "bud.png" })
})
