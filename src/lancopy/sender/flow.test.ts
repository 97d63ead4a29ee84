import { beforeEach, expect, it, vi } from "vitest"
import { openTestAreas } from "@/places/database/testing"
import { createLanSenderFlow, type SenderEvent } from "./flow"
import type { LanSenderDeps } from "./senderDeps"

const CANCELLED = { code: "CANCELLED_LOCALLY" }

/** A phone whose desktop accepts, until a test says something else. */
async function start({ desktop = {}, native = {}, deps = {} }: Changes = {}) {
  const areas = await openTestAreas()
  const { id } = await areas.rooms.createRoom({ name: "Tent", mode: "2d" })
  await areas.files.setBackground(id, `areas/${id}/bg.jpg`)
  const written = new Map<string, string>()
  const removed = vi.fn(async () => {})
  const cancel = vi.fn(async () => {})
  const events: SenderEvent[] = []
  const plugin = {
    cancel,
    scanAndPair: async () => ({
      session: "s",
      sas: "123456",
      desktop: { name: "PC", warnings: ["OLD"], areas: "ok", ...desktop },
    }),
    awaitAccepted: async () => {},
    addListener: async () => ({ remove: async () => {} }),
    send: async () => ({ files: 2, missing: 1 }),
    awaitOutcome: async () => ({ state: "applying" }),
    ...native,
  }
  const flow = createLanSenderFlow(
    {
      native: plugin,
      files: {
        writeText: async (_, name, text) => void written.set(name, text),
        copyFromApp: async () => false,
        remove: removed,
        removeAll: async () => {},
      },
      versions: { app: "1.0", areasSchema: 8 },
      areasUserId: "u1",
      withAreas: (work) => work(areas),
      now: () => "2026-01-01T00:00:00.000Z",
      ...deps,
    },
    { areas: true },
    (event) => {
      events.push(event)
      if (event.type === "comparing") queueMicrotask(() => onCode(flow))
    },
  )
  return { flow, areas, roomId: id, events, written, removed, cancel }
}

interface Changes {
  desktop?: object
  native?: Partial<LanSenderDeps["native"]>
  deps?: Partial<LanSenderDeps>
}

let onCode: (flow: ReturnType<typeof createLanSenderFlow>) => void

beforeEach(() => {
  onCode = (flow) => flow.confirmCode()
  vi.spyOn(console, "warn").mockImplementation(() => {})
})

it("writes the copy, the description last, and cleans up behind it", async () => {
  const { flow, events, written, removed, roomId } = await start()
  expect(await flow.result).toEqual({
    domains: ["areas"],
    files: 2,
    missing: 1,
    warnings: ["OLD"],
    outcome: "applying",
  })
  expect(events.map(({ type }) => type)).toEqual([
    "scanning",
    "comparing",
    "code-confirmed",
    "preparing",
    "sending",
    "waiting",
  ])
  expect([...written.keys()]).toEqual(["areas.json", "draft.json"])
  expect(written.get("draft.json")).toBe(
    '{"format":"caldrimo-lan-bundle","format_version":1,"created_at":"2026-01-01T00:00:00.000Z",' +
      '"source":{"app":"1.0","platform":"android"},"domains":{"areas":{"schema_version":8,' +
      '"data":{"role":"areas-data","file":"areas.json"},"counts":{"rooms":1,"room_devices":0,' +
      '"room_files":1,"aliases":0,"room_object_labels":0,"room_label_counters":0,' +
      '"room_connections":0,"room_my_list":0},"files":[{"path":"areas/' +
      `${roomId}/bg.jpg","kind":"background","role":"media","missing":true}]}}}`,
  )
  expect(removed).toHaveBeenCalledWith("s")
})

it.each<[string, Changes, object]>([
  ["no areas are open", { deps: { areasUserId: null } }, { code: "NOTHING_TO_SEND" }],
  [
    "the desktop has another account",
    { desktop: { areas: "ACCOUNT_MISMATCH" } },
    { code: "NOTHING_TO_SEND", skipped: { areas: "ACCOUNT_MISMATCH" } },
  ],
  [
    "the desktop rejects the code",
    {
      native: {
        awaitAccepted: () =>
          Promise.reject({ code: "SESSION_ENDED", data: { reason: "SAS_REJECTED" } }),
      },
    },
    { code: "SESSION_ENDED", reason: "SAS_REJECTED" },
  ],
  [
    "the camera fails in an unknown way",
    { native: { scanAndPair: () => Promise.reject({ code: "constructor" }) } },
    { code: "UNEXPECTED" },
  ],
  [
    "the phone can't say whom it paired with",
    { native: { scanAndPair: async () => ({ session: "s", sas: null }) } },
    { code: "PROTOCOL" },
  ],
  [
    "the phone's storage is full",
    {
      deps: {
        files: {
          writeText: () => Promise.reject(new Error("full")),
          copyFromApp: async () => true,
          remove: async () => {},
          removeAll: async () => {},
        },
      },
    },
    { code: "STORAGE_FAILED" },
  ],
  [
    "the desktop's user discards the copy",
    { native: { awaitOutcome: async () => ({ state: "cancelled", reason: "BY_DESKTOP" }) } },
    { code: "DESKTOP_ENDED", reason: "BY_DESKTOP" },
  ],
])("fails when %s", async (_, changes, error) => {
  const { flow } = await start(changes)
  await expect(flow.result).rejects.toMatchObject(error)
})

it("refuses areas that the desktop couldn't place, and tells it", async () => {
  let release = () => {}
  const accepted = new Promise<void>((resolve) => {
    release = resolve
  })
  const { flow, areas, roomId, cancel } = await start({ native: { awaitAccepted: () => accepted } })
  await areas.files.addDecoration(roomId, "areas/pic.png")
  release()
  await expect(flow.result).rejects.toMatchObject({
    code: "NOTHING_TO_SEND",
    skipped: { areas: "UNSUPPORTED_KIND" },
  })
  expect(cancel).toHaveBeenCalledTimes(2)
})

it("doesn't know the end when the connection is lost after everything was sent", async () => {
  const { flow } = await start({
    native: { awaitOutcome: () => Promise.reject({ code: "NETWORK_LOST" }) },
  })
  expect(await flow.result).toMatchObject({ outcome: "unknown" })
})

it("sends nothing once the user says that the codes differ", async () => {
  onCode = (flow) => flow.declineCode()
  const { flow, written, cancel } = await start()
  await expect(flow.result).rejects.toMatchObject({ code: "USER_DECLINED" })
  expect(written.size).toBe(0)
  expect(cancel).toHaveBeenCalledTimes(2)
})

// An unhandled rejection fails the run.
it("can be cancelled before there is a code", async () => {
  const { flow, cancel } = await start({
    native: { scanAndPair: () => new Promise((_, reject) => setTimeout(reject, 5, CANCELLED)) },
  })
  flow.cancel()
  await expect(flow.result).rejects.toMatchObject(CANCELLED)
  expect(cancel).toHaveBeenCalledTimes(2)
})
