import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { createDevice, type Device } from "./device"
import { newFolder } from "./newFolder"
import { type FakePhone, installPhone } from "./phone"

const PHOTO = "areas/a/bg.jpg"

let device: Device
let phone: FakePhone

beforeEach(() => {
  device = createDevice(newFolder())
  phone = installPhone((part, method, ...args) => device.call({ part, method, args }))
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
})

afterEach(() => {
  device.close()
  Reflect.deleteProperty(window, "androidBridge")
})

const breakFile = (method: "stat" | "readFile") => {
  phone.plugins.Filesystem![method] = () => Promise.reject(new Error("I/O error"))
}

it("never takes a photo that can't be read for one that isn't there", async () => {
  const { mediaFiles } = await import("@/lancopy/receiver/mediaFiles")
  expect(await mediaFiles.sha256Of(PHOTO)).toBeNull()
  await mediaFiles.write(PHOTO, new Uint8Array())
  expect(await mediaFiles.sha256Of(PHOTO)).toMatch(/^e3b0c44298fc1c14/)
  breakFile("stat")
  breakFile("readFile")
  await expect(mediaFiles.sha256Of(PHOTO)).rejects.toThrow("I/O error")
  await mediaFiles.remove(PHOTO)
  await mediaFiles.remove(PHOTO)
  expect(await mediaFiles.sha256Of(PHOTO)).toBeNull()
})

it("copies what the app has, leaves out what is gone, and stops when it can't tell", async () => {
  const { mediaFiles } = await import("@/lancopy/receiver/mediaFiles")
  const { sessionFiles } = await import("@/lancopy/sender/sessionFiles")
  const copy = () => sessionFiles.copyFromApp("s", PHOTO, "bg-0.jpg")
  expect(await copy()).toBe(false)
  await mediaFiles.write(PHOTO, new Uint8Array([1]))
  expect(await copy()).toBe(true)
  const read = () =>
    device.call({
      part: "files",
      method: "readFile",
      args: [{ path: "lan-sync/s/bg-0.jpg", directory: "CACHE" }],
    })
  expect(await read()).toEqual({ data: "AQ==" })
  breakFile("stat")
  await expect(copy()).rejects.toThrow("no se pudo saber si el fichero está")
  await sessionFiles.remove("other")
  expect(await read()).toEqual({ data: "AQ==" })
  await sessionFiles.removeAll()
  await expect(read()).rejects.toThrow("ENOENT")
})
