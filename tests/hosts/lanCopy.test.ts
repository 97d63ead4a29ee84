/*
 * Copies areas from a phone to a desktop through the real page code, with both devices on one
 * network in memory. Each test starts the desktop app, fills both sides with areas, receives a
 * copy and then applies it, spoils it or kills the desktop halfway. The desktop's folder outlives
 * a restart while the app's modules don't, so what the databases hold after a new start shows what
 * was really kept. The rows read before the copy are the measure for everything that must not
 * change.
 */
import { afterEach, beforeEach, expect, it, vi } from "vitest"
import { installDesktop } from "./desktop"
import { createDevice, type Device } from "./device"
import type { CallDevice } from "./deviceOverHttp"
import { createLanNetwork, type LanNetwork } from "./lan/network"
import { createRedIvav } from "./lan/redIvav"
import { newFolder } from "./newFolder"

const callsOf =
  (device: Device): CallDevice =>
  async (part, method, ...args) =>
    device.call({ part, method, args })
const photo = (text: string) => new TextEncoder().encode(text)

let network: LanNetwork
let phone: Device
let desktop: Device
let folder: string
/** The desktop's stored photos. */
let photos: Map<string, Uint8Array<ArrayBuffer>>
let isDiskFull: boolean
/** Where the desktop loses its power while it swaps databases. */
let killedAt: string | null

beforeEach(() => {
  // Both devices get this same network; with one of their own each, the phone's camera would wait
  // forever.
  network = createLanNetwork()
  phone = createDevice(newFolder(), { network })
  folder = newFolder()
  killedAt = null
  desktop = bootDesktop()
  photos = new Map()
  isDiskFull = false
  vi.spyOn(console, "info").mockImplementation(() => undefined)
  vi.spyOn(console, "warn").mockImplementation(() => undefined)
  vi.stubGlobal("confirm", () => true)
})

afterEach(() => {
  phone.close()
  desktop.close()
  Reflect.deleteProperty(window, "caldrimoDesktop")
})

/**
 * Boots on the same folder each time, so a second boot finds the databases that the first one
 * left. The step to die at is read when the swap reaches it, so a test can set it after the boot.
 */
function bootDesktop(): Device {
  return createDevice(folder, {
    network,
    onSwapStep(step) {
      // The code has to be on the error, since a reply gives an error without one the code
      // INTERNAL.
      if (step === killedAt) throw Object.assign(new Error("killed"), { code: "APPLY_FAILED" })
    },
  })
}

/** The desktop app after a start, with what it needs to receive a copy. */
async function startDesktop() {
  installDesktop(callsOf(desktop), () => undefined)
  // Must come before the imports below, which then load fresh modules as a restarted app would.
  // Modules that a test imports later are the same instances as those of the latest start.
  vi.resetModules()
  const { useAuthStore } = await import("@/core/session")
  const { sha256Hex } = await import("@/core/digest")
  const { getSqliteConnectionManager } = await import("@/core/sqlite")
  const link = await import("@/lancopy/desktopLink")
  const { createLanReceiver } = await import("@/lancopy/receiver")
  const { areasAccess } = await import("@/lancopy/receiver/areasAccess")
  const { openStagingDatabase } = await import("@/lancopy/staging")
  const { getAreasRepositories, openAreasAtBoot } = await import("@/places/runtime")
  // The database is named after the user, so somebody has to be signed in before the areas open.
  // The copy is started and sent with the same id, or the pairing would end in ACCOUNT_MISMATCH.
  useAuthStore.setState({ user: { id: "u1", tenant_id: "t" } })
  await openAreasAtBoot()
  const lan = link.createLanClient(link.getLanBridge()!)
  const receiver = createLanReceiver({
    lan,
    areas: areasAccess,
    files: {
      async sha256Of(path) {
        const bytes = photos.get(path)
        return bytes ? sha256Hex(bytes) : null
      },
      async write(path, bytes) {
        if (isDiskFull) throw new Error("disk full")
        photos.set(path, bytes)
      },
      async remove(path) {
        photos.delete(path)
      },
    },
    openStaging: async (name) => openStagingDatabase(await getSqliteConnectionManager(), name),
  })
  // The repositories are asked for on each call instead of being kept, because the live database
  // has to be closed for a swap.
  const areas = async () => (await getAreasRepositories())!
  return { lan, receiver, areas, readRows: async () => (await areas()).readRows() }
}

type DesktopApp = Awaited<ReturnType<typeof startDesktop>>

/** An area on both sides, one on the desktop alone, and one with a photo on the phone alone. */
async function fillBoth(app: DesktopApp) {
  const { openTestAreas } = await import("@/places/database/testing")
  const onPhone = await openTestAreas()
  const onDesktop = await app.areas()
  await onDesktop.rooms.createRoom({ name: "Mother closet", mode: "2d" })
  const shared = await onDesktop.rooms.createRoom({ name: "Tent, as it was", mode: "2d" })
  await onDesktop.rooms.assignDevice(shared.id, "fan")

  const tent = await onPhone.rooms.createRoom({ name: "Tent", mode: "2d" })
  // Both sides now have a room with the same id but different names, which makes it one area to be
  // replaced rather than two.
  await onPhone.db.run("UPDATE rooms SET id = ? WHERE id = ?", [shared.id, tent.id])
  const bloom = await onPhone.rooms.createRoom({ name: "Bloom room", mode: "simple" })
  // Both of the phone's areas point to a photo, but no file exists; the sender below makes up the
  // bytes when it copies them.
  for (const { id } of [shared, bloom]) {
    await onPhone.files.setBackground(id, `areas/${id}/bg.jpg`)
  }
  return { onPhone, sharedId: shared.id, bloomId: bloom.id }
}

type PhoneAreas = Awaited<ReturnType<typeof fillBoth>>["onPhone"]

async function send(areas: PhoneAreas, onCode: (confirm: () => void) => void) {
  const { createLanSenderFlow } = await import("@/lancopy/sender/flow")
  const call = callsOf(phone)
  const write = (session: string, name: string, data: string) =>
    call("files", "writeFile", {
      path: `lan-sync/${session}/${name}`,
      directory: "CACHE",
      data,
      encoding: "utf8",
      recursive: true,
    })
  const plugin = createRedIvav(call, () => undefined)
  const flow = createLanSenderFlow(
    {
      native: {
        ...plugin,
        addListener: async () => ({ remove: async () => undefined }),
      } as never,
      files: {
        writeText: async (session, name, text) => void (await write(session, name, text)),
        async copyFromApp(session, from, name) {
          // The path is part of the content, so each photo has bytes of its own and can be checked
          // against its room later.
          await write(session, name, `photo of ${from}`)
          return true
        },
        remove: async () => undefined,
        removeAll: async () => undefined,
      },
      versions: { app: "1.0.0", areasSchema: 8 },
      areasUserId: "u1",
      withAreas: (work) => work(areas),
      now: () => new Date().toISOString(),
    },
    { areas: true },
    (event) => event.type === "comparing" && onCode(() => flow.confirmCode()),
  )
  return flow
}

/** Everything until the copy lies on the desktop; both people say that the codes are the same. */
async function receive(app: DesktopApp, areas: PhoneAreas) {
  // The listener is in place before the desktop starts, so that the pairing can't be missed.
  const received = new Promise<void>((resolve, reject) => {
    app.lan.onEvent((event) => {
      if (event.type === "paired") void app.lan.acceptSas()
      if (event.type !== "state") return
      if (event.state === "received") resolve()
      if (event.state === "failed") reject(new Error("the copy failed"))
    })
  })
  await app.lan.start({ areas: { schema: 8, userId: "u1" } })
  const flow = await send(areas, (confirm) => confirm())
  // The flow ends once the desktop has decided, which is after this function. A failure becomes a
  // plain value here, because most tests don't wait for it and it would count as an unhandled
  // rejection.
  const result = flow.result.catch((error) => error)
  await received
  // The promise is wrapped in an object: returned bare from an async function it would be awaited,
  // and the desktop could not get on to its decision.
  return { result }
}

it("adds the phone's areas to the desktop's, and undoes it to the last row", async () => {
  const app = await startDesktop()
  const { onPhone, sharedId, bloomId } = await fillBoth(app)
  const before = await app.readRows()
  const { result } = await receive(app, onPhone)

  const [preview] = (await app.receiver.preview()).domains
  expect(preview).toMatchObject({
    compared: true,
    replaced: [{ name: "Tent" }],
    added: [{ name: "Bloom room" }],
    onlyOnDesktop: [{ name: "Mother closet" }],
  })
  await app.receiver.prepare(["areas"], { mode: "add" })
  // Preparing fills the staging database and leaves the live one as it was.
  expect(await app.readRows()).toEqual(before)
  expect(await app.receiver.apply()).toMatchObject({ confirmed: true })
  expect(await result).toMatchObject({ outcome: "applying", domains: ["areas"] })

  const restarted = await startDesktop()
  expect((await restarted.lan.status()).boot).toMatchObject({ kind: "apply", phase: "swapped" })
  const merged = await restarted.readRows()
  expect(merged.rooms.map(({ name }) => name).sort()).toEqual([
    "Bloom room",
    "Mother closet",
    "Tent",
  ])
  for (const { room_id, path } of merged.room_files) {
    expect(photos.get(path)).toEqual(photo(`photo of areas/${room_id}/bg.jpg`))
  }
  expect(merged.room_files.map(({ room_id }) => room_id).sort()).toEqual([sharedId, bloomId].sort())

  // Undo goes both ways: the first one brings back the rows from before the copy, the second one
  // the merged rows again.
  for (const expected of [before, merged]) {
    const current = await startDesktop()
    await current.receiver.undo(["areas"])
    expect(await (await startDesktop()).readRows()).toEqual(expected)
  }
})

it.each([
  ["the disk is full", { code: "MEDIA_FAILED" }, () => (isDiskFull = true)],
  [
    "a photo is damaged",
    { code: "HASH_MISMATCH", reason: "RECEIVED" },
    (app: DesktopApp) => {
      const read = app.lan.readIncoming
      app.lan.readIncoming = async (hash, offset, length) => {
        const bytes = await read(hash, offset, length)
        // Zeroes just the bytes that begin with "photo", as the made-up photos do. The areas
        // themselves stay readable, so it is a photo's hash that fails.
        return new TextDecoder().decode(bytes).startsWith("photo") ? bytes.fill(0) : bytes
      }
    },
  ],
  ["the connection breaks", { code: "NO_SESSION" }, () => desktop.call(CUT)],
])("changes nothing when %s", async (_, error, fail) => {
  const app = await startDesktop()
  const { onPhone } = await fillBoth(app)
  const before = await app.readRows()
  await receive(app, onPhone)
  await fail(app)
  await expect(app.receiver.prepare(["areas"], { mode: "add" })).rejects.toMatchObject(error)
  // Photos that were written before the failure have to be gone again, not only the rows
  // unchanged.
  expect(photos.size).toBe(0)
  expect(await app.readRows()).toEqual(before)
  expect(await (await startDesktop()).readRows()).toEqual(before)
})

it("swaps nothing when another user signs in while the shell asks", async () => {
  const app = await startDesktop()
  const { onPhone } = await fillBoth(app)
  const before = await app.readRows()
  await receive(app, onPhone)
  await app.receiver.prepare(["areas"], { mode: "replace" })
  const { useAuthStore } = await import("@/core/session")
  // The user changes while the question is open, after the staging database was made for "u1". Its
  // name no longer fits the user, which has to stop the swap.
  vi.stubGlobal("confirm", () => {
    useAuthStore.setState({ user: { id: "u2", tenant_id: "t" } })
    return true
  })
  await expect(app.receiver.apply()).rejects.toMatchObject({ code: "STAGING_NAME" })
  // The new start signs "u1" in again, so these are the rows of the first user.
  expect(await (await startDesktop()).readRows()).toEqual(before)
})

/**
 * Stands below the table that uses it, which works because the function there runs with its test,
 * after the whole module was evaluated.
 */
const CUT = { part: "lan", method: "cut", args: [] } as const satisfies Parameters<
  Device["call"]
>[0]

it.each([
  ["before the journal", false],
  ["journal written", true],
  ["old one moved", true],
  ["new one in place", true],
])("a desktop killed at “%s” has the old areas or the new ones", async (step, isDone) => {
  const app = await startDesktop()
  const { onPhone } = await fillBoth(app)
  const before = await app.readRows()
  await receive(app, onPhone)
  await app.receiver.prepare(["areas"], { mode: "replace" })
  // Set after the preparation, so that the swap itself is what breaks off.
  killedAt = step
  await expect(app.receiver.apply()).rejects.toMatchObject({ code: "APPLY_FAILED" })
  // What somebody wrote now would be lost.
  const { openAreasAtBoot, getAreasRepositories } = await import("@/places/runtime")
  // Opening is tried again on purpose: after a broken swap the areas must stay closed until a
  // restart has settled which database counts.
  await openAreasAtBoot()
  expect(await getAreasRepositories()).toBeNull()

  const reboot = async () => {
    // Cleared before the boot, so that no step taken during the start is killed as well.
    killedAt = null
    desktop.close()
    desktop = bootDesktop()
    return startDesktop()
  }
  const rebooted = await reboot()
  const after = await rebooted.readRows()
  // Without a journal the swap never counted, so the old rows are back and there is nothing to
  // undo.
  if (!isDone) return expect(after).toEqual(before)
  // In replace mode "Mother closet" is gone, as the phone doesn't have it.
  expect(after.rooms.map(({ name }) => name)).toEqual(["Tent", "Bloom room"])

  // An undo killed at the same step is also carried through by the next boot, which gives the rows
  // from before the copy.
  killedAt = step
  await expect(rebooted.receiver.undo()).rejects.toMatchObject({ code: "APPLY_FAILED" })
  expect(await (await reboot()).readRows()).toEqual(before)
})
